/*
 * Lets the navigation agent run the player to a point or a moving object. In each step the base
 * state renews the destination, fails if the target is gone or too far, calls Arrive when it is
 * near and OnWay otherwise; the derived states decide what these two do. Enter switches the agent
 * on and the player's own obstacle off, and Exit reverses that, so the two belong together.
 */
#include "player/movement/AutoRunState.h"

#include "core/geometry/VectorExtensions.h"
#include "core/services/Services.h"
#include "platform/base/Log.h"
#include "platform/navigation/NavAgent.h"
#include "platform/navigation/NavObstacle.h"
#include "platform/navigation/Navigation.h"
#include "platform/physics/Body.h"
#include "player/hub/PlayerService.h"
#include "player/movement/PlayerMovement.h"
#include "transport/service/TransportService.h"
#include "units/character/CharacterAnimator.h"
#include "units/character/Player.h"

namespace Vantor {

std::optional<Vector3> AutoRunContext::TryGetTargetPosition() const {
    if (TargetPosition) return TargetPosition;
    return RunTarget ? std::optional(RunTarget->Position()) : std::nullopt;
}

void AutoRunState::Enter() {
    if (!Context.TryGetTargetPosition()) throw InvalidOperation("There is nothing to run to");
    PlayerBody.SetVelocity({});
    PlayerBody.SetLocks(Lock::RotationX | Lock::RotationZ);
    View.Agent()->SetEnabled(true);
    if (auto* obstacle = View.NavObstacle()) obstacle->SetEnabled(false);
}

void AutoRunState::FixedUpdate(float delta) {
    std::optional<Vector3> target = Context.TryGetTargetPosition();
    if (!target) return Leave(Context.OnFailure);
    NavAgent& agent = *View.Agent();
    agent.SetDestination(*target);
    Animator.SetLoopingAnimation(CharacterAnimator::LoopingAnimation::Running);
    // The animator gets the share of the full run speed: 3 m/s of 6 gives 0.5. The clamp covers an
    // agent that moves faster than RunSpeed.
    Animator.SetRunValue(Clamp01(agent.Velocity().Length() / Movement.Config().RunSpeed), false);

    float distance = Distance(ToXZ(PlayerBody.Position()), ToXZ(*target));
    if (distance > Context.MaxEnterDistance) return Leave(Context.OnFailure);
    if (distance < Context.NearEnterDistance) return Arrive();
    OnWay(distance, delta);
}

void AutoRunState::Exit() {
    View.Agent()->SetEnabled(false);
    if (auto* obstacle = View.NavObstacle()) obstacle->SetEnabled(true);
}

// The callback is taken by value, so it stays usable even if the change of state destroys this
// object and its Context. Touch no member after that change.
void AutoRunState::Leave(Function<void()> tell) {
    Movement.FromEnterToRun();
    if (tell) tell();
}

void AutoRunState::LeaveByStick(float delta) {
    constexpr float wish = 0.1f; // the deflection that cancels the run
    _sinceEnter += delta;
    if (_sinceEnter > Movement.Config().IgnoreStickTime && Movement.Shift().Length() > wish) Leave(Context.OnFailure);
}

// To a car

void AutoRunToCarState::Enter() {
    constexpr float farthest = 100; // m
    if (!Context.TryGetTargetPosition()) {
        Log("Can't build path");
        return Leave(Context.OnFailure);
    }
    // The agent has to start on the navigation mesh, so the player is first moved to its nearest
    // point.
    if (std::optional<Vector3> ground = Navigation::Nearest(PlayerBody.Position(), farthest)) View.GetObject().SetPosition(*ground);
    AutoRunState::Enter();
}

void AutoRunToCarState::FixedUpdate(float delta) {
    // After the arrival the agent is off, and the base must not steer it while the state waits.
    if (!_isEnded) AutoRunState::FixedUpdate(delta);
}

void AutoRunToCarState::OnWay(float distance, float delta) {
    // The car is looked up only on the last stretch, with the default distance of 0.5 m from 1.5 m
    // on, so it is not stopped while the player is still far away.
    Car* car = distance < 3 * Context.NearEnterDistance ? Services::Get<PlayerService>().TryGetTransportAutoRunTarget() : nullptr;
    auto& transport = Services::Get<TransportService>();
    if (transport.IsValid(car)) transport.ForceStop(*car);
    LeaveByStick(delta);
}

void AutoRunToCarState::Arrive() {
    // The state remains current after the arrival, so the agent is switched off by hand. Exit only
    // sets fixed values, so running it again on leaving changes nothing.
    Exit();
    _isEnded = true;
    if (Context.OnSuccess) Context.OnSuccess();
}

// To a target

void RunToTargetState::Enter() {
    AutoRunState::Enter();
    // The base resets the velocity first, while the body is not yet kinematic. Exit takes the
    // steps back in reverse order.
    PlayerBody.SetKinematic(true);
}

void RunToTargetState::Exit() {
    PlayerBody.SetKinematic(false);
    AutoRunState::Exit();
}

void RunToTargetState::OnWay(float, float delta) {
    // A limit that starts at 0 fails the first test and never ends the run. With 0.05 s left and
    // steps of 0.02 s, the third step ends it.
    if (_timeLeft > 0 && (_timeLeft -= delta) <= 0) return Leave(Context.OnFailure);
    if (_canBeStopped) LeaveByStick(delta);
}

} // namespace Vantor
