/*
 * Runs a routine that, frame by frame, turns the body to the target and sets the animator's aiming
 * flags. The shared targeting decides whether the player is fixated, and the reload flag holds
 * back both turning and aiming.
 */
#include "player/attacker/MovementAndRotationHandler.h"

#include "core/geometry/VectorExtensions.h"
#include "core/utility/Helper.h"
#include "core/utility/NumberExt.h"

namespace Vantor {

// Stops the earlier routine first, so that a second start does not leave two of them turning the
// body.
void MovementAndRotationHandler::Start() {
    _legsRoutine.Stop();
    _legsRoutine = _character->StartRoutine(LegsRoutine());
}

void MovementAndRotationHandler::SetCombatMovement(bool active) {
    CharacterAnimator& animator = _character->Animator();
    if (active) {
        animator.SetAttackMode(_config.AnimationType);
        return;
    }
    // Aiming is cleared too, since the legs routine may have left it on.
    animator.DisableAttackMode();
    animator.SetAiming(false);
}

Routine MovementAndRotationHandler::LegsRoutine() {
    constexpr float outOfAttackingNoAimingTime = 0.5f; // s: the gun stays up that long without a target
    co_await Seconds(0.5f);
    for (float outOfAttack = 0;; co_await NextFrame()) {
        CharacterAnimator& animator = _character->Animator();
        if (IsFixated()) {
            if (!_isReloading) SlowRotateToTarget(Clock::Delta());
            // A thrown weapon turns the body but leaves the aiming flags alone. The loop still
            // waits for the next frame, as that wait is in its header.
            if (_config.IsHandThrown()) continue;
            animator.SetSlowAiming(!_nearRotated);
            animator.SetAiming(!_isReloading);
        } else if (_targeting.ShouldAttack()) {
            outOfAttack += Clock::Delta();
            if (outOfAttack <= outOfAttackingNoAimingTime) continue;
            outOfAttack = 0;
            animator.SetSlowAiming(true);
            animator.SetAiming(false);
        } else {
            outOfAttack = 0;
            animator.SetSlowAiming(false);
            animator.SetAiming(false);
        }
    }
}

// A share of the gap makes wide turns quick; the fixed speed closes the rest.
float MovementAndRotationHandler::TurnStep(float heading, float targetHeading, float deltaTime) {
    constexpr float lerpValue = 0.15f, turningSpeed = 120; // per frame; degrees per second
    // From 0 towards 90 degrees in a frame of 1/60 s, the share adds 13.5 and the fixed speed 2,
    // which gives 15.5.
    heading += lerpValue * ShorterTurn(heading, targetHeading);
    return To360(TurnTowards(heading, targetHeading, turningSpeed * deltaTime));
}

void MovementAndRotationHandler::SlowRotateToTarget(float deltaTime) {
    Object& body = _character->GetObject();
    float target = Heading(_targeting.TargetPosition() - body.Position());
    float heading = TurnStep(Heading(body.Forward()), target, deltaTime);
    body.SetForward(ToXZ(AngleVec(heading), 0));
    // Measured after the turn, so both flags describe the pose of this frame.
    float gap = AngleDistance(heading, target);
    _rotated = gap < 1;
    _nearRotated = gap < 40;
}

} // namespace Vantor
