#pragma once

#include "core/Core.h"
#include "platform/math/Math.h"

#include <functional>

namespace Vantor::Platform {
class Body;
}

namespace Vantor {

class Character;
class CharacterAnimator;
class PlayerMovement;

// One way to get about. Made anew at every change; leaving undoes what entering changed.
class IPlayerMovementState : public Owner {
public:
    virtual void Enter() = 0;
    virtual void Update(float delta) = 0;
    virtual void FixedUpdate(float delta) = 0;
    virtual void Exit() = 0;
};

// Marks those that take him up or over something.
class IClimbState {
public:
    virtual ~IClimbState() = default;
};

// What the states know: the player, and who moves him.
class PlayerMovementState : public IPlayerMovementState {
public:
    explicit PlayerMovementState(PlayerMovement& movement);

    void Update(float) override {}

    void FixedUpdate(float) override {}

    void Exit() override {}

protected:
    Vector3 RefreshShift(); // the stick, on the ground
    void TurnTo(Vector3 direction, float delta);
    void SetVerticalSpeed(float speed);

    PlayerMovement& Movement;
    Character& View;
    CharacterAnimator& Animator;
    Body& PlayerBody;
};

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
