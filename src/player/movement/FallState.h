#pragma once

#include "player/movement/PlayerMovementState.h"

namespace Vantor {

// Falling, with limited steering.
class FallState final : public PlayerMovementState {
public:
    using PlayerMovementState::PlayerMovementState;
    static bool IsDue(const PlayerMovement& movement); // the ground is too far below for a step

    void Enter() override;
    void FixedUpdate(float delta) override;

private:
    Undo _gunAway;
};

} // namespace Vantor
