#include "player/movement/PlayerMovementState.h"

#include "core/geometry/VectorExtensions.h"
#include "player/movement/PlayerMovement.h"
#include "units/character/CharacterAnimator.h"

namespace Vantor {

PlayerMovementState::PlayerMovementState(PlayerMovement& movement)
    : Movement(movement), View(movement.View()), Animator(View.Animator()), PlayerBody(*View.PhysicsBody()) {}

Vector3 PlayerMovementState::RefreshShift() { return ToXZ(Movement.RefreshAndGetStick(), 0); }

void PlayerMovementState::TurnTo(Vector3 direction, float delta) {
    constexpr float speed = 1080; // degrees per second: visible, but too fast to delay the player
    Object& player = View.GetObject();
    player.SetRotation(AngleAxis(TurnTowards(Yaw(player.Forward()), Yaw(direction), speed * delta), WorldUp));
}

void PlayerMovementState::SetVerticalSpeed(float speed) { PlayerBody.SetVelocity(SetY(PlayerBody.Velocity(), speed)); }

} // namespace Vantor
