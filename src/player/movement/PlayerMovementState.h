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

// One way of moving. A new state is created at every change; Exit undoes what Enter changed.
class IPlayerMovementState : public Owner {
public:
    virtual void Enter() = 0;
    virtual void Update(float delta) = 0;
    virtual void FixedUpdate(float delta) = 0;
    virtual void Exit() = 0;
};

// Marks the climbing states.
class IClimbState {
public:
    virtual ~IClimbState() = default;
};

// Base of the movement states, with access to the player and its PlayerMovement.
class PlayerMovementState : public IPlayerMovementState {
public:
    explicit PlayerMovementState(PlayerMovement& movement);

    void Update(float) override {}

    void FixedUpdate(float) override {}

    void Exit() override {}

protected:
    Vector3 RefreshShift(); // the smoothed stick as a direction on the ground
    void TurnTo(Vector3 direction, float delta);
    void SetVerticalSpeed(float speed);

    PlayerMovement& Movement;
    Character& View;
    CharacterAnimator& Animator;
    Body& PlayerBody;
};

// Data shared by the movement states.
struct PlayerMovementComponent {
    Vector2 Stick; // smoothed, in screen space, length up to 1
    float RunCoefficient = 1;
    bool LerpY = false; // the body's height eases towards YTarget
    float YTarget = 0;
    Function<void()> OnLerpEnd;
    Vector3 LadderForward; // zero when not on a ladder
};

} // namespace Vantor
