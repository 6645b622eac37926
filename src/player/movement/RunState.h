#pragma once

#include "player/movement/PlayerMovementState.h"

#include <string>

namespace Vantor {

// Base of running and carrying: full speed in the stick's direction, or standing still.
class OnFeetState : public PlayerMovementState {
public:
    void Enter() override;
    void Update(float delta) override;
    void FixedUpdate(float delta) override;

    Vector3 AdditionalMovement; // an outside push in m/s; a strong one overrides the stick until it fades

protected:
    OnFeetState(PlayerMovement& movement, float speed) : PlayerMovementState(movement), _speed(speed) {}

    virtual bool IsMyStep(const std::string& stepId) const { return stepId.contains("Run"); }

private:
    bool IsMoving() const;
    bool IsStepDue();

    float _speed;
    double _lastStepTime = 0;
};

// Normal movement on foot.
class RunState final : public OnFeetState {
public:
    explicit RunState(PlayerMovement& movement);
    void Enter() override;

protected:
    bool IsMyStep(const std::string& stepId) const override;
};

// Walks slowly with a heavy load.
class CarryState final : public OnFeetState {
public:
    explicit CarryState(PlayerMovement& movement);
    void Enter() override;
    void Exit() override;
};

} // namespace Vantor
