#pragma once

#include "core/services/Services.h"
#include "platform/data/Type.h"
#include "platform/scene/Object.h"

namespace Vantor {

// Keeps a sprite facing the gameplay camera or the minimap camera.
class BillboardSprite final : public Component {
public:
    void OnPrepared() override { _scale = GetObject().LocalScale(); }

    void OnLateFrame() override;

    float Share = 1; // of its size, for a sprite with a nearest or farthest distance; 0 hides it

    static void Describe(Describer<BillboardSprite>& type) {
        type.Fields<&BillboardSprite::_alignNotLook, &BillboardSprite::_lookAlong, &BillboardSprite::_forGame, &BillboardSprite::_nearest,
            &BillboardSprite::_farthest>();
    }

private:
    bool _alignNotLook = true; // true: parallel to the screen; false: facing the camera's position
    bool _lookAlong = false; // faces the camera's position, with the parent's forward axis as up
    bool _forGame = false;
    float _nearest = 0; // metres; nearer to the camera the sprite shrinks, so that it looks no larger
    float _farthest = 0; // metres; farther from the camera it grows, so that it looks no smaller
    Vector3 _scale;
};

} // namespace Vantor
