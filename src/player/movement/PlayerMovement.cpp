/*
 * Owns the current movement state and passes frames and physics steps on to it while enabled. A
 * physics step first updates the averaged velocity and the smoothed stick, then lets water, a drop
 * or an obstacle replace the state, and last steps whichever state is current. Every replacement
 * goes through SwitchState, also when a state ends itself by calling ToRun. The way chosen on a
 * ladder is kept here beside the stick, because a turn of the stick cancels it.
 */
#include "player/movement/PlayerMovement.h"

#include "cameras/rig/CameraMover.h"
#include "core/geometry/VectorExtensions.h"
#include "core/services/Services.h"
#include "hud/input/RawInput.h"
#include "platform/navigation/NavAgent.h"
#include "player/movement/AutoRunState.h"
#include "player/movement/ClimbHandler.h"
#include "player/movement/ClimbStates.h"
#include "player/movement/FallState.h"
#include "player/movement/LiftState.h"
#include "player/movement/RunState.h"
#include "player/movement/SwimState.h"
#include "units/character/CharacterAnimator.h"
#include "units/skin/CharacterSkin.h"

namespace Vantor {

PlayerMovement::PlayerMovement(Character& view, const PlayerMovementConfig& config, PlayerRangedAttackerTool& gun)
    : _view(view), _config(config), _gun(gun) {}

// Must come before the first Update or FixedUpdate: there is no state until ToRun makes one, yet
// _enabled starts as true.
void PlayerMovement::Init() {
    if (NavAgent* agent = _view.Agent()) {
        agent->Speed = _config.RunSpeed;
        agent->SetEnabled(false);
    }
    ToRun();
}

void PlayerMovement::Update(float deltaTime) {
    if (_enabled) _curState->Update(deltaTime);
}

void PlayerMovement::FixedUpdate(float deltaTime) {
    if (!_enabled) return;
    Vector3 velocity = _view.PhysicsBody()->Velocity();
    // The average follows a slowdown faster than a speedup: from 5 m/s to a halt it reads 2.5
    // after one step, from a halt to 5 m/s only 0.5.
    _averageVelocity += (velocity - _averageVelocity) * (velocity.Length() < _averageVelocity.Length() ? 0.5f : 0.1f);
    SmoothStick();
    SwitchByWorld(deltaTime);
    _curState->FixedUpdate(deltaTime);
}

// States

void PlayerMovement::SwitchState(Own<IPlayerMovementState> state) {
    // The old state is destroyed at the end of this statement, before the new one enters. A state
    // that calls ToRun on itself must therefore not touch its members afterwards.
    if (Own<IPlayerMovementState> old = std::move(_curState)) old->Exit();
    _curState = std::move(state);
    _curState->Enter();
    _view.Skin().SetShadesGround(IsOnFeet());
}

bool PlayerMovement::IsOnFeet() const { return IsInState<OnFeetState>() || IsInState<AutoRunState>(); }

void PlayerMovement::SwitchByWorld(float deltaTime) {
    // A lift passes between water and land, where the tests below could cut it short.
    if (IsInState<LiftState>()) return;
    if (!IsInState<SwimState>() && SwimState::IsDue(*this)) return SwitchState(Make<SwimState>(*this));
    if (IsOnFeet() && !IsInState<RunToTargetState>() && FallState::IsDue(*this)) SwitchState(Make<FallState>(*this));
    _toClimbTimer -= deltaTime;
    // A fall begun just above fails the RunState test, so it cannot become a climb in the same
    // step.
    if (_toClimbTimer >= 0 || !_climbingEnabled || !IsMovingStick() || !IsInState<RunState>() || !_view.Animator().IsInRunning()) return;
    if (Own<IPlayerMovementState> climb = ClimbHandler(*this).TryGetState()) SwitchState(std::move(climb));
}

void PlayerMovement::ToRun() { SwitchState(Make<RunState>(*this)); }

void PlayerMovement::ToCarryState() { SwitchState(Make<CarryState>(*this)); }

void PlayerMovement::ToAutoRunToCar(const AutoRunContext& context) { SwitchState(Make<AutoRunToCarState>(*this, context)); }

void PlayerMovement::ToAutoRunToTarget(const AutoRunContext& context, bool canBeStopped, float maxTimeInState) {
    SwitchState(Make<RunToTargetState>(*this, context, canBeStopped, maxTimeInState));
}

void PlayerMovement::LiftTo(float height, float speed) { SwitchState(Make<LiftState>(*this, height, speed)); }

// The smoothed stick starts in the agent's direction, so that the player does not stop for a moment.
void PlayerMovement::FromEnterToRun() {
    NavAgent& agent = *_view.Agent();
    Vector3 velocity = agent.Velocity();
    // Turns the world velocity into screen space, the reverse of Shift. At half the run speed or
    // less, 2.75 m/s by default, the stick keeps its value.
    if (velocity.Length() > _config.RunSpeed / 2)
        _stick = Rotate(Normalize(ToXZ(velocity)), Services::Get<CameraSceneSetup>().RotationAngle());
    agent.SetEnabled(false);
    ToRun();
}

void PlayerMovement::Enable() {
    _view.PhysicsBody()->SetVelocity({});
    _enabled = true;
}

void PlayerMovement::Disable() {
    _view.PhysicsBody()->SetVelocity({});
    // This may fill _stick from the agent's velocity, so the stick is cleared only afterwards.
    if (IsInState<AutoRunToCarState>()) FromEnterToRun();
    if (IsInState<LiftState>()) ToRun(); // the player may go on elsewhere
    _stick = {}; // or the player would resume in the old direction
    _enabled = false;
}

void PlayerMovement::OnDeath() { _view.PhysicsBody()->SetInterpolation(Interpolation::None); }

void PlayerMovement::OnRevive() {
    _view.PhysicsBody()->SetInterpolation(Interpolation::Blend);
    if (IsInState<CarryState>()) ToCarryState(); // the fall has reset the pose of the arms
}

// Else a climb's clip would go on moving the player, and a swimmer would lose air on land.
void PlayerMovement::LeavePlace() {
    // An auto-run counts as being on the feet and goes on.
    if (!IsOnFeet()) ToRun();
}

// The stick, and other forces

bool PlayerMovement::IsMovingStick() const {
    constexpr float touched = 0.01f;
    return Services::Get<RawInput>().StickMovement().Length() > touched;
}

void PlayerMovement::SmoothStick() {
    constexpr float samePush = 0.77f; // cosine of the angle up to which the stick counts as not turned
    Vector2 stick = Services::Get<CameraMover>().IsCameraIntroFinished() ? Services::Get<RawInput>().StickMovement() : Vector2();
    Vector2 target = ClampLength(stick, _config.DeadZone, _config.MaxStickShift);
    // With the default share of 0.6, a stick pushed from rest reaches 60% of its target after one
    // step and 84% after two.
    _stick += (target - _stick) * Clamp01(_config.ControlsLerp);
    // Forgets the ladder way once the push turns by more than about 40 degrees. A released stick
    // makes both sides 0, so the comparison must include equality to end the way then too. The
    // state steps later, so it sees the reset in the same step.
    if (Dot(target, _ladderPush) <= samePush * target.Length() * _ladderPush.Length()) _ladderWay = 0;
}

void PlayerMovement::SetLadderWay(float way) {
    _ladderWay = way;
    _ladderPush = _stick;
}

// Turning back by the camera's angle makes a push up the screen lead away from the camera,
// whichever way it looks.
Vector3 PlayerMovement::Shift() const { return ToXZ(Rotate(_stick, -Services::Get<CameraSceneSetup>().RotationAngle()), 0); }

void PlayerMovement::SetAdditionalVelocity(Vector3 velocity) {
    if (auto* run = dynamic_cast<RunState*>(_curState.get())) run->AdditionalMovement = velocity;
}

// Height is left out, so a fall or jolt does not shift the guess up or down: 5 m/s over 0.4 s
// gives 2 m ahead.
Vector3 PlayerMovement::PredictPosition(float timeInFuture) const { return _view.Position() + Flat(_averageVelocity) * timeInFuture; }

// The surroundings

Vector3 PlayerMovement::GetLadderForward() const {
    const auto* climb = dynamic_cast<const ClimbLadderState*>(_curState.get());
    return climb ? climb->GetForward() : Vector3();
}

float PlayerMovement::GetDistanceToGround(Vector3 position) const {
    constexpr float reach = 5;
    return Physics::GroundBelow(position, _config.CapsuleRadius, reach, Physics::Settings().Footing);
}

} // namespace Vantor
