/*
 * Starts a fall once the ground is far enough below the player, then steers the body and pulls it
 * down in each physics step until the ground is near and running resumes. IsDue is asked from
 * outside, before the state exists, and uses the same probe as the landing test.
 */
#include "player/movement/FallState.h"

#include "platform/physics/Body.h"
#include "player/movement/AutoRunState.h"
#include "player/movement/PlayerMovement.h"
#include "player/tools/PlayerRangedAttackerTool.h"
#include "world/sound/SoundService.h"

namespace Vantor {

static float GroundBelowKnees(const PlayerMovement& movement) { // measured from the knees, since the feet may be slightly in the ground
    constexpr float knees = 0.3f;
    return movement.GetDistanceToGround(movement.View().PhysicsBody()->Position() + WorldUp * knees);
}

bool FallState::IsDue(const PlayerMovement& movement) {
    float least = movement.IsInState<AutoRunToCarState>() ? 1.5f : 0.5f; // m; the agent may step down further
    return GroundBelowKnees(movement) >= least;
}

void FallState::Enter() {
    _gunAway = Movement.Gun().Block();
    PlayerBody.SetLocks(Lock::RotationX | Lock::RotationZ);
}

void FallState::FixedUpdate(float delta) {
    const PlayerMovementConfig& config = Movement.Config();
    float fall = PlayerBody.Velocity().y - config.Gravity * delta;
    SetVelocity(Movement.Shift() * config.RunSpeed + WorldUp * fall);
    Animator.SetLoopingAnimation(CharacterAnimator::LoopingAnimation::Falling);
    // Less than the 0.5 m of IsDue, so that a player who has just landed does not fall again at
    // once.
    if (GroundBelowKnees(Movement) >= 0.4f) return;
    Animator.AnimateLanding();
    Services::Get<SoundService>().PlayStepSound(View.Position());
    Movement.ToRun();
}

} // namespace Vantor
