#include "player/movement/PlayerMovementState.h"

#include "core/geometry/VectorExtensions.h"
#include "core/utility/TransformExtensions.h"
#include "player/movement/PlayerMovement.h"
#include "units/character/CharacterAnimator.h"

namespace Vantor {

PlayerMovementState::PlayerMovementState(PlayerMovement& movement)
    : Movement(movement), View(movement.View()), Animator(View.Animator()), PlayerBody(*View.PhysicsBody()) {}

void TurnPlayer(Character& player, Vector3 direction, float delta) {
    constexpr float speed = 1080; // degrees per second
    TurnTowardsDirection(player.GetObject(), direction, speed * delta);
}

void PlayerMovementState::SetVelocity(Vector3 velocity) {
    if (!PlayerBody.IsKinematic()) PlayerBody.SetVelocity(velocity);
}

void PlayerMovementState::SetVerticalSpeed(float speed) { SetVelocity(SetY(PlayerBody.Velocity(), speed)); }

} // namespace Vantor
