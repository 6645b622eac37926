#pragma once

#include "core/Core.h"
#include "platform/math/Math.h"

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
    void Face(Vector3 direction); // at once
    void SetVelocity(Vector3 velocity); // no effect while the body is held still: in a seat, or while a lock is opened
    void SetVerticalSpeed(float speed);

    PlayerMovement& Movement;
    Character& View;
    CharacterAnimator& Animator;
    Body& PlayerBody;
};

} // namespace Vantor
