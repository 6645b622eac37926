#pragma once

#include "core/services/Services.h"
#include "platform/data/Type.h"
#include "platform/scene/Object.h"

namespace Vantor {

// Keeps a sprite facing the gameplay camera or the minimap camera.
class BillboardSprite final : public Component {
public:
    void OnLateFrame() override;

    static void Describe(Describer<BillboardSprite>& type) {
        type.Fields<&BillboardSprite::_alignNotLook, &BillboardSprite::_lookAlong, &BillboardSprite::_forGame>();
    }

private:
    bool _alignNotLook = true; // true: parallel to the screen; false: facing the camera's position
    bool _lookAlong = false; // faces the camera's position, with the parent's forward axis as up
    bool _forGame = false;
};

} // namespace Vantor
