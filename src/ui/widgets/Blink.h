#pragma once

#include "core/Core.h"
#include "platform/time/Tween.h"
#include "platform/ui/Graphic.h"

namespace Vantor {

// Lets a light run over a picture: where it stands goes into the second coordinates of the picture's triangles, for a material of the
// family Interface. (0, 0) is the middle of a picture that is placed by its lower left corner.
class Blink final : public Component {
public:
    Vector2 GetPosition() const { return _position; }

    void SetPosition(Vector2 position);
    Tween DoPosition(Vector2 position, float duration);
    Tween DoPlayAnimation(); // as its settings say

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
    float _delayLoop = 0; // seconds between two
    Loop _loopType = Loop::Restart;
};

} // namespace Vantor
