#pragma once

#include "core/Core.h"
#include "platform/tweens/Tween.h"
#include "platform/ui/Graphic.h"

namespace Vantor {

// Runs a shine over an image. It writes the shine's position into the image's second texture coordinates, for a material of the family
// Interface. (0, 0) is the middle of an image whose pivot is its lower left corner. Not used in this city.
class Blink final : public Component {
public:
    Vector2 GetPosition() const { return _position; }

    void SetPosition(Vector2 position);
    Tween DoPosition(Vector2 position, float duration);
    Tween DoPlayAnimation(); // with its configured settings

    void OnPrepared() override;
    void OnEnabled() override;
    void OnDisabled() override;

    static void Describe(Describer<Blink>& type) {
        type.Fields<&Blink::_position, &Blink::_tiling, &Blink::_isAnimate, &Blink::_isAnimateOnEnable, &Blink::_ignoreTimeScale,
            &Blink::_duration, &Blink::_fromPosition, &Blink::_targetPosition, &Blink::_ease, &Blink::_loop, &Blink::_delayLoop,
            &Blink::_loopType>();
    }

private:
    void ModifyMesh(std::vector<UiVertex>& triangles) const;

    Vector2 _position, _tiling{1};
    bool _isAnimate = false, _isAnimateOnEnable = false, _ignoreTimeScale = false;
    float _duration = 1; // seconds
    Vector2 _fromPosition, _targetPosition;
    Ease _ease = Ease::Linear;
    int _loop = -1; // rounds; below 0: endless
    float _delayLoop = 0; // seconds between rounds
    Loop _loopType = Loop::Restart;
};

} // namespace Vantor
