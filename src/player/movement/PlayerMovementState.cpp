/*
 * Turns the player and sets the body's velocity for the movement states; both speed setters pass
 * through the same check for a kinematic body.
 */
#include "player/movement/PlayerMovementState.h"

#include "core/geometry/VectorExtensions.h"
#include "player/movement/PlayerMovement.h"
#include "units/character/CharacterAnimator.h"

namespace Vantor {

// Animator and PlayerBody are reached through View, so View has to stay declared before them in
// the class.
PlayerMovementState::PlayerMovementState(PlayerMovement& movement)
    : Movement(movement), View(movement.View()), Animator(View.Animator()), PlayerBody(*View.PhysicsBody()) {}

void PlayerMovementState::Face(Vector3 direction) { View.GetObject().SetRotation(LookRotation(Flat(direction))); }

void PlayerMovementState::SetVelocity(Vector3 velocity) {
    if (!PlayerBody.IsKinematic()) PlayerBody.SetVelocity(velocity);
}

void PlayerMovementState::SetVerticalSpeed(float speed) { SetVelocity(SetY(PlayerBody.Velocity(), speed)); }

} // namespace Vantor
