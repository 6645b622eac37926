#pragma once

#include "player/movement/PlayerMovementState.h"

namespace Vantor {

// The short way between swimming and walking: the body eases up onto the shore, or down to the ground in shallow water.
class LiftState final : public PlayerMovementState {
public:
    LiftState(PlayerMovement& movement, float height, float speed) : PlayerMovementState(movement), _height(height), _speed(speed) {}

    void Enter() override;
    void FixedUpdate(float delta) override;
    void Exit() override;

private:
    float _height, _speed;
};

} // namespace Vantor
