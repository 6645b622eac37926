#pragma once

#include "core/services/Services.h"
#include "platform/data/Type.h"
#include "platform/scene/Object.h"

namespace Vantor {

// Keeps a flat thing turned towards the one who sees it: the gameplay camera, or the minimap's.
class BillboardSprite final : public Component {
public:
    void OnLateFrame() override;

    static void Describe(Describer<BillboardSprite>& type) {
        type.Fields<&BillboardSprite::_alignNotLook, &BillboardSprite::_lookAlong, &BillboardSprite::_forGame>();
    }

private:
    bool _alignNotLook = true; // parallel to the picture, else turned to the camera's place
    bool _lookAlong = false; // turned to its place, with its parent's forward axis up
    bool _forGame = false;
};

} // namespace Vantor
