#include "player/movement/PlayerMovement.h"

#include "cameras/rig/CameraMover.h"
#include "core/geometry/VectorExtensions.h"
#include "core/services/Services.h"
#include "platform/navigation/NavAgent.h"
#include "player/input/RawInput.h"
#include "player/movement/AutoRunState.h"
#include "player/movement/ClimbHandler.h"
#include "player/movement/FallState.h"
#include "player/movement/RunState.h"
#include "player/movement/SwimState.h"
#include "units/character/CharacterAnimator.h"
#include "units/skin/CharacterSkin.h"

namespace Vantor {

PlayerMovement::PlayerMovement(Character& view, const PlayerMovementConfig& config, PlayerRangedAttackerTool& gun)
    : _view(view), _config(config), _gun(gun) {}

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
    _averageVelocity += (velocity - _averageVelocity) * (velocity.Length() < _averageVelocity.Length() ? 0.5f : 0.1f);
    SwitchByWorld(deltaTime);
    if (_component.LerpY) EaseHeight();
    _curState->FixedUpdate(deltaTime);
}

// States

void PlayerMovement::SwitchState(Own<IPlayerMovementState> state) {
    if (Own<IPlayerMovementState> old = std::move(_curState)) old->Exit();
    _curState = std::move(state);
    _curState->Enter();
    _view.Skin().SetShadesGround(IsOnFeet());
}

bool PlayerMovement::IsOnFeet() const { return !IsInState<FallState>() && !IsInState<SwimState>() && !IsInState<IClimbState>(); }

void PlayerMovement::SwitchByWorld(float deltaTime) {
    if (!IsInState<SwimState>() && SwimState::IsDue(*this)) return SwitchState(Make<SwimState>(*this));
    if (IsOnFeet() && !IsInState<RunToTargetState>() && FallState::IsDue(*this)) SwitchState(Make<FallState>(*this));
    _toClimbTimer -= deltaTime;
    if (!_climbingEnabled || _toClimbTimer >= 0 || !IsMovingStick() || !IsInState<RunState>() || !_view.Animator().IsInRunning()) return;
    if (Own<IPlayerMovementState> climb = ClimbHandler(*this).TryGetState()) SwitchState(std::move(climb));
}

void PlayerMovement::ToRun() { SwitchState(Make<RunState>(*this)); }

void PlayerMovement::ToCarryState() { SwitchState(Make<CarryState>(*this)); }

void PlayerMovement::ToAutoRunToCar(const AutoRunContext& context) { SwitchState(Make<AutoRunToCarState>(*this, context)); }

void PlayerMovement::ToAutoRunToTarget(const AutoRunContext& context, bool canBeStopped, float maxTimeInState) {
    SwitchState(Make<RunToTargetState>(*this, context, canBeStopped, maxTimeInState));
}

// The smoothed stick starts in the agent's direction, so that the player does not stop for a moment.
void PlayerMovement::FromEnterToRun() {
    NavAgent& agent = *_view.Agent();
    Vector3 velocity = agent.Velocity();
    if (velocity.Length() > _config.RunSpeed / 2)
        _component.Stick = Rotate(Normalize(ToXZ(velocity)), Services::Get<CameraSceneSetup>().RotationAngle());
    agent.SetEnabled(false);
    ToRun();
}

void PlayerMovement::Enable() {
    _view.PhysicsBody()->SetVelocity({});
    _enabled = true;
}

void PlayerMovement::Disable() {
    _view.PhysicsBody()->SetVelocity({});
    _component.LerpY = false;
    if (IsInState<AutoRunToCarState>()) FromEnterToRun();
    _component.Stick = {}; // or the player would resume in the old direction
    _enabled = false;
}

void PlayerMovement::OnDeath() { _view.PhysicsBody()->SetInterpolation(Interpolation::None); }

void PlayerMovement::OnRevive() { _view.PhysicsBody()->SetInterpolation(Interpolation::Blend); }

// Else a climb's clip would go on moving the player, and a swimmer would lose air on land.
void PlayerMovement::LeavePlace() {
    _component.LerpY = false;
    if (!IsOnFeet()) ToRun();
}

// The stick, and other forces

bool PlayerMovement::IsMovingStick() const { return Services::Get<RawInput>().StickMovement().Length() > 0.01f; }

Vector2 PlayerMovement::RefreshAndGetStick() {
    Vector2 stick = Services::Get<CameraMover>().IsCameraIntroFinished() ? Services::Get<RawInput>().StickMovement() : Vector2();
    Vector2 target = ClampLength(stick, _config.DeadZone, _config.MaxStickShift);
    _component.Stick += (target - _component.Stick) * Clamp01(_config.ControlsLerp);
    return Rotate(_component.Stick, -Services::Get<CameraSceneSetup>().RotationAngle());
}

void PlayerMovement::SetAdditionalVelocity(Vector3 velocity) {
    if (auto* run = dynamic_cast<RunState*>(_curState.get())) run->AdditionalMovement = velocity;
}

Vector3 PlayerMovement::PredictPosition(float timeInFuture) const { return _view.Position() + Flat(_averageVelocity) * timeInFuture; }

// The ground

float PlayerMovement::GetDistanceToGround(Vector3 position) const {
    constexpr float reach = 5;
    return Physics::GroundBelow(position, _config.CapsuleRadius, reach, Physics::Settings().Footing);
}

void PlayerMovement::EaseHeight() {
    constexpr float share = 0.45f, arrived = 0.2f; // m
    Body& body = *_view.PhysicsBody();
    float way = (_component.YTarget - body.Position().y) * (1 - share);
    bool isThere = std::abs(way) < arrived;
    body.Move(WorldUp * (_component.YTarget - body.Position().y - (isThere ? 0 : way)));
    if (!isThere) return;
    _component.LerpY = false;
    if (_component.OnLerpEnd) _component.OnLerpEnd();
}

} // namespace Vantor
