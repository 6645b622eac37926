/*
 * Runs a chase as one routine that, frame by frame, either sends the agent to the target or stands
 * and faces it. Init sets the speed multiplier, and SetTarget must come before Enter, which reads
 * the target's position. The obstacle test and its timer also feed the queries that tell whether
 * an attack may start.
 */
#include "bandits/behaviour/MovementState.h"

#include "bandits/behaviour/moves/NpcAttackState.h"
#include "bandits/behaviour/perks/NpcModifiersService.h"
#include "bandits/spawning/BanditDifficultyService.h"
#include "core/utility/GameplayUtility.h"
#include "core/utility/TransformExtensions.h"
#include "platform/navigation/NavAgent.h"
#include "platform/time/Clock.h"
#include "transport/seats/CharacterTransportService.h"

#include <utility>

namespace Vantor {

void MovementState::Init() {
    // The two factors multiply: 1.2 and 1.5 give 1.8, so a run speed of 5 m/s becomes 9.
    // Acceleration and turning scale with it.
    _speedMultiplier = Services::Get<NpcModifiersService>().GetWalkSpeedMultiplier(*_character) *
                       Services::Get<BanditDifficultyService>().GetMoveSpeedMultiplier(*_character);
}

void MovementState::Enter() {
    constexpr float acceleration = 10; // m/s2
    NavAgent& agent = *_character->Agent();
    agent.Speed = _speedMultiplier * _config.RunSpeed;
    agent.Acceleration = _speedMultiplier * acceleration;
    // RunToTarget turns the body itself. Exit gives turning back to the agent.
    agent.TurnsBody = false;
    agent.Stopped = false;
    agent.SetEnabled(true);
    agent.SetDestination(_target->Position());
    _runRoutine = _character->StartRoutine(ChaseRoutine()); // last: it stops the agent again if the target is near or dead
}

void MovementState::Exit() {
    _runRoutine.Stop();
    _character->Agent()->TurnsBody = true;
    _character->Agent()->SetEnabled(false);
}

bool MovementState::HasObstacle() const {
    // The exchange returns the frame of the last test, so a second call in the same frame reuses
    // the answer. A target in a transport counts as unobstructed.
    if (std::exchange(_obstacleFrame, Clock::Frame()) != Clock::Frame())
        _hasObstacle = !Services::Get<CharacterTransportService>().HasTransport(*_target) && HasObstacleOrCar(*_character, *_target);
    return _hasObstacle;
}

Routine MovementState::ChaseRoutine() {
    _obstacleNoticedTimer = -1;
    for (; _target; co_await NextFrame()) {
        if (!Services::Get<UnitService>().IsDead(*_target)) {
            Chase();
            continue;
        }
        StopAndLookAtTarget();
        // Ending the routine leaves the bandit standing until the state is entered again.
        if (!_config.RunsWhileTargetIsDead) break;
    }
}

void MovementState::Chase() {
    constexpr float runOn = 1; // s
    // An obstacle refills the timer, and a clear line drains it. At 0.1 s a frame the bandit runs
    // on for about ten frames, so it doesn't stop right at the corner.
    _obstacleNoticedTimer = HasObstacle() ? runOn : _obstacleNoticedTimer - Clock::Delta();
    if (!IsNearIgnoringWalls() || _obstacleNoticedTimer > 0)
        RunToTarget();
    else
        StopAndLookAtTarget();
}

void MovementState::RunToTarget() {
    constexpr float rotationSpeed = 250; // degrees a second
    NavAgent& agent = *_character->Agent();
    // StopAndLookAtTarget disables the agent, so a resumed chase has to enable it again.
    agent.SetEnabled(true);
    agent.SetDestination(_target->Position());
    TurnTowardsDirection(_character->GetObject(), agent.DesiredVelocity(), Clock::Delta() * rotationSpeed * _speedMultiplier);
    // Uses the speed set on the agent, not its actual velocity: 4 m/s against a reference of 5
    // gives 0.8, and 6 is capped at 1.
    _character->Animator().SetRunValue(Clamp01(agent.Speed / _config.ReferenceSpeed), false);
}

void MovementState::StopAndLookAtTarget() {
    _character->Agent()->SetEnabled(false);
    _character->Animator().SetRunValue(0, false);
    FaceDirection(*_character, _target->Position() - _character->Position());
}

} // namespace Vantor
