#pragma once

#include "player/movement/PlayerMovementState.h"

#include <string>

namespace Vantor {

// On his feet: as fast as he can to where the stick points, or not at all.
class OnFeetState : public PlayerMovementState {
public:
    void Enter() override;
    void Update(float delta) override;
    void FixedUpdate(float delta) override;

    Vector3 AdditionalMovement; // a push from outside, m/s. A strong one leaves him no say until it has faded

protected:
    OnFeetState(PlayerMovement& movement, float speed) : PlayerMovementState(movement), _speed(speed) {}

    virtual bool IsMyStep(const std::string& stepId) const { return stepId.contains("Run"); }

private:
    bool IsStepDue();

    float _speed;
    Vector3 _shift; // as last refreshed
    double _lastStepTime = 0;
};

class RunState final : public OnFeetState {
public:
    explicit RunState(PlayerMovement& movement);
    void Enter() override;

protected:
    bool IsMyStep(const std::string& stepId) const override;
};

// With a heavy load.
class CarryState final : public OnFeetState {
public:
    explicit CarryState(PlayerMovement& movement);
    void Enter() override;
    void Exit() override;
};

} // namespace Vantor
