#pragma once

#include "core/Core.h"
#include "platform/math/Math.h"

#include <functional>

namespace Vantor {

// One way to get about. Made anew at every change; leaving undoes what entering changed.
class IPlayerMovementState : public Owner {
public:
    virtual void Enter() = 0;
    virtual void Update(float delta) = 0;
    virtual void FixedUpdate(float delta) = 0;
    virtual void Exit() = 0;
};

class IClimbState : public IPlayerMovementState {};

// What the states share.
struct PlayerMovementComponent {
    Vector2 Stick; // smoothed, on the screen's plane, up to 1 long
    float RunCoefficient = 1;
    bool LerpY = false; // the body's height eases towards YTarget
    float YTarget = 0;
    std::function<void()> OnLerpEnd;
    Vector3 LadderForward; // none: no ladder
};

} // namespace Vantor
