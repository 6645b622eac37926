/*
 * Places the gameplay camera for a player on foot by blending two poses. The classic one trails
 * the player on a leash, the combat one looks along a chosen direction and pans towards the enemy.
 * Update computes both, mixes them by the share of the combat timer, stores the result in
 * CameraData and moves the rig. The order inside Update matters, because the classic pose uses the
 * pan and the side shift that the previous frame left. A smoothed takeover saves the other
 * updater's pose and blends from it into the classic one.
 */
#include "cameras/rig/CameraPlayerFollower.h"

#include "cameras/scripted/DirectionAreaService.h"
#include "combat/projectiles/Projectile.h"
#include "core/geometry/VectorExtensions.h"
#include "core/services/Services.h"
#include "core/utility/Helper.h"
#include "hud/input/RawInput.h"
#include "platform/device/Input.h"
#include "platform/time/Ease.h"
#include "player/combat/PlayerCombatController.h"
#include "player/hub/PlayerService.h"
#include "player/movement/SwimState.h"
#include "player/tools/PlayerRangedAttackerTool.h"
#include "quests/line/QuestLineService.h"
#include "units/character/CharacterAnimator.h"

namespace Vantor {

// Some values ease by a fixed share per frame, tuned at 60 frames a second.
CameraPlayerFollower::CameraPlayerFollower(Object& moveTransform, GameplayCameraWrapper& camera, const CameraPlayerFollowerConfig& config)
    : CameraTargetFollower(moveTransform),
      _config(config),
      _camera(camera),
      _initialFov(camera.FieldOfView()),
      _zoom(config.IntroDistanceMultiplier),
      _smoothTargetTimer(config.LerpTime + config.PreLerpTime) {
    constexpr float highAbove = 50; // degrees
    _classicCamera.Distance = _zoom * config.ClassicDistance;
    _classicCamera.HorizontalAngle = highAbove;
}

// Taking over

// After a cancelled car entry the camera returns without a wait, and twice as fast.
static bool WasCarEntryCancelled() { return Services::Get<PlayerService>().CarEntererComponent().Cancelled; }

void CameraPlayerFollower::SetTarget(Player& target) {
    CameraTargetFollower::SetTarget(target);
    _camera.SetFieldOfView(_initialFov);
    Update(0.1f);
}

void CameraPlayerFollower::SetTargetSmoothed(Player& target, const Vantor::CameraData& data) {
    _smoothTargetTimer = WasCarEntryCancelled() ? _config.PreLerpTime : 0;
    // Copied before SetTarget, because data may refer to this follower's own CameraData, which the
    // update in there overwrites.
    _lerpInitialData = data;
    _classicPosition = MoveTransform().Position();
    SetTarget(target);
}

void CameraPlayerFollower::CameraFlyToPlayer(float offset) {
    _classicCamera.Distance = _config.ClassicDistance * offset;
    Apply(_classicCamera);
    _zoom = 1;
}

void CameraPlayerFollower::ForceCameraOrientation(const Pose& pose) {
    _classicCamera.Center = pose.Position;
    _classicCamera.Forward = ToXZ(pose.Rotation * Vector3(0, 0, 1));
    Apply(_classicCamera);
    // The leash end has to move along. ClassicCameraUpdate takes its heading from that point to
    // the player, and an old point would turn the camera back.
    _classicPosition = MoveTransform().Position();
}

Pose CameraPlayerFollower::GetCameraCoords() {
    _classicCamera.Center = GetTruePlayerPosition() + _panningVector;
    _classicPosition = _classicCamera.GetPosition();
    return CameraData.GetPose();
}

Vector3 CameraPlayerFollower::GetTruePlayerPosition() const {
    Vector3 position = _target->Position() + WorldUp * _config.Shift + _orthoShift;
    bool isSwimming = Services::Get<PlayerService>().IsInMovementState<SwimState>();
    return isSwimming ? position - WorldUp * _target->Animator().GetSwimAnimationShift() : position;
}

void CameraPlayerFollower::Update(float deltaTime) {
    constexpr float zoomShare = 0.02f;
    // The battle check comes first because it also advances its timer. Behind a true
    // _isAlwaysCombat it would be skipped.
    _isCameraFixed = IsCameraFixedByBattle(deltaTime) || _isAlwaysCombat;
    _classicCamera.Distance += (_zoom * _config.ClassicDistance - _classicCamera.Distance) * zoomShare;
    _classicCamera.HorizontalAngle += (_config.ClassicHorizon - _classicCamera.HorizontalAngle) * zoomShare;
    _combatCamera.Distance = _combatZoom * _config.CombatDistance;
    _combatCamera.HorizontalAngle = _config.CombatHorizontalAngle;
    UpdateRotateCameraInput();
    CombatModeDataUpdate(deltaTime);

    float combatShare = CombatShare(), classicShare = 1 - combatShare;
    ClassicCameraUpdate(classicShare);
    FixedCameraUpdate(deltaTime);
    OrthoMovementUpdate(classicShare, deltaTime);

    _smoothTargetTimer += WasCarEntryCancelled() ? 2 * deltaTime : deltaTime;
    // Lerp clamps its share, so the camera holds the old pose until PreLerpTime has passed. With a
    // PreLerpTime of 0.5 and a LerpTime of 2, a timer of 1.5 is half way.
    CameraData = IsBlendingIn() ? Vantor::CameraData::Lerp(
                                      _lerpInitialData, _classicCamera, (_smoothTargetTimer - _config.PreLerpTime) / _config.LerpTime)
                                : Vantor::CameraData::Lerp(_classicCamera, _combatCamera, combatShare);
    Apply(CameraData);
    if (_touchingCameraBefore) _classicPosition = MoveTransform().Position(); // keeps the heading that the finger has set
}

// Turning by finger

void CameraPlayerFollower::UpdateRotateCameraInput() {
    bool isTouching = Services::Get<RawInput>().TouchingCamera();
    if (isTouching) {
        // A new touch starts from its own point, so the camera doesn't jump by the distance from
        // the last one.
        if (!_touchingCameraBefore) _lastPosition = Input::Pointer();
        _deltaAngleInput = (Input::Pointer().x - _lastPosition.x) * _config.ControlK;
        _lastPosition = Input::Pointer();
    }
    _touchingCameraBefore = isTouching;
}

// In the city

void CameraPlayerFollower::ClassicCameraUpdate(float share) {
    constexpr float mostlyClassic = 0.95f;
    Vector3 center = GetTruePlayerPosition() + _panningVector;
    // The old camera point is dragged behind the player like the end of a leash, which turns the
    // view as he moves sideways. A longer leash turns it less: a step of 1 m aside turns about 2.9
    // degrees with 20 m along the ground, and 5.7 with 10.
    Vantor::CameraData leash{
        center, ToXZ(center - _classicPosition), _classicCamera.Distance * GetClassicCameraSlowness(), _classicCamera.HorizontalAngle};
    _classicPosition = leash.GetPosition();

    Vantor::CameraData wanted = _classicCamera;
    wanted.Center = _classicCamera.Center = center;
    wanted.Forward = ToXZ(center - _classicPosition);
    // Both sides have the same center, distance and pitch, so only the heading waits for share. In
    // a full fight share is 0 and the classic heading stands still.
    _classicCamera = Vantor::CameraData::Lerp(_classicCamera, wanted, share);
    if (share > mostlyClassic && _touchingCameraBefore) _classicCamera.Forward = Rotate(_classicCamera.Forward, _deltaAngleInput);
    _classicPosition = Lerp(_classicPosition, MoveTransform().Position(), Clamp01(1 - share)); // in a fight the leash follows the camera
}

float CameraPlayerFollower::GetClassicCameraSlowness() const {
    float applied = Clamp01(_config.SlownessOrthoMultiplierApplicationCurve.At(std::abs(_orthoMovement)));
    return _config.ClassicCameraSlowness * (1 + applied * (_config.SlownessOrthoMultiplier - 1));
}

void CameraPlayerFollower::OrthoMovementUpdate(float share, float deltaTime) {
    const Body* body = _target->PhysicsBody();
    if (IsBlendingIn() || !body) return;
    ModifyOrthoMovement(body->Velocity(), deltaTime);
    _orthoShift = MoveTransform().Right() * (share * 0.5f * _orthoMovement * _config.SideShiftPower);
}

void CameraPlayerFollower::ModifyOrthoMovement(Vector3 velocity, float deltaTime) {
    constexpr float standing = 0.5f; // m/s
    // Standing lets the shift fade by 1 percent a frame, running along the view by 3 percent:
    // after 60 frames about 55 or 16 percent is left.
    if (Flat(velocity).Length() < standing) {
        _orthoMovement *= 0.99f;
        return;
    }
    float angle = Angle(velocity, MoveTransform().Forward());
    if (angle < 45 || angle > 135) {
        _orthoMovement *= 0.97f;
        return;
    }
    float lateral = Dot(velocity, MoveTransform().Right());
    float factor = _orthoMovement * lateral >= 0 ? 2 : 1; // a turn back takes longer
    float weight = _config.OrthoNormalizedDotMultiplierCurve.At(std::abs(lateral) / velocity.Length());
    // At 4 m/s sideways, factor 2, weight 1, 0.02 s and an OrthoChangeSpeed of 4 the change is
    // 0.04, so a full shift takes 25 frames.
    float change = lateral * factor * std::max(weight, 0.0f) * deltaTime / _config.OrthoChangeSpeed;
    _orthoMovement = std::clamp(_orthoMovement + change, -1.0f, 1.0f);
}

// In a fight

// True from entering a battle area until half a second after leaving it.
bool CameraPlayerFollower::IsCameraFixedByBattle(float deltaTime) {
    constexpr float leavingTime = 0.5f;
    bool isInside = Services::Get<PlayerService>().CombatController().InsideBattleArea;
    const auto* questLine = Services::TryGet<QuestLineService>();
    bool isLeaving = _isCameraFixed && !isInside && !(questLine && questLine->AtTransition()); // the combat view is kept between two quests
    _fixCameraSwitchTimeElapsed = isLeaving ? _fixCameraSwitchTimeElapsed + deltaTime : 0;
    return isInside || (_isCameraFixed && _fixCameraSwitchTimeElapsed <= leavingTime);
}

void CameraPlayerFollower::CombatModeDataUpdate(float deltaTime) {
    Ref<Character> previous = _combatTarget;
    if (_isCameraFixed) {
        _combatTarget = dynamic_cast<Character*>(Services::Get<PlayerService>().RangedAttacker().FindInCombatTarget());
        _combatTimer = std::min(_combatTimer + deltaTime, _config.LockOnTime);
    } else {
        _combatTarget = nullptr;
        // Counts down on the scale of LockOnTime: with 1 to lock on and 2 to lock off, the timer
        // loses 0.5 a second and a full combat view takes 2 s to fade.
        _combatTimer = std::max(_combatTimer - _config.LockOnTime * deltaTime / _config.LockOffTime, 0.0f);
    }
    if (_combatTarget && !previous) _classicPosition = _combatCamera.GetPosition();
}

float CameraPlayerFollower::CombatShare() const { return Clamp01(_combatTimer / _config.LockOnTime); }

void CameraPlayerFollower::FixedCameraUpdate(float deltaTime) {
    ChooseCombatDirection();

    // Pans towards the midpoint with the enemy. It returns to the player twice as fast, and faster still after the fight.
    float step = _config.PanningSpeed * deltaTime;
    Vector3 player = GetTruePlayerPosition();
    if (_combatTarget) {
        Vector3 middle = (player + _combatTarget->Position()) / 2;
        // The pan is kept relative to the player, so it moves along with him. An enemy 8 m away
        // draws it out to about 4 m.
        _panningVector = MoveTowards(player + _panningVector, middle, step) - player;
    } else {
        _panningVector = MoveTowards(_panningVector, {}, step * (_isCameraFixed ? 2 : 4));
    }

    // Turns on from the heading of the last result, not from the combat camera's own, so the turn
    // starts at the blended view.
    float heading = Heading(ToXZ(CameraData.Forward, 0)), wanted = Heading(ToXZ(_latestCombatCameraTargetDirection, 0));
    _combatCamera.Forward = AngleVec(TurnTowards(heading, wanted, _config.CombatDirectionAngleChangeSpeed * deltaTime));
    _combatCamera.Center = player + _panningVector;
}

void CameraPlayerFollower::ChooseCombatDirection() {
    if (!_isCameraFixed) _latestCombatCameraDirectionArea = nullptr; // the direction is chosen on entering the fight
    auto& areas = Services::Get<DirectionAreaService>();
    DirectionArea* area = areas.TryGetEnteredArea(_target->Position());
    // During a fight the direction is computed once per area entered, and it stays when the player
    // leaves the area.
    if (area && _latestCombatCameraDirectionArea.Get() != area)
        _latestCombatCameraTargetDirection = DirectionAreaService::CalculateDirectionXZ(*area, _target->Position());
    _latestCombatCameraDirectionArea = area;
}

void CameraPlayerFollower::ForceInstantCombat() {
    _combatTimer = _config.LockOnTime;
    // Turns and pans by just a tenth of a second's worth. The rig isn't moved here: the next
    // Update does that, and it winds the timer down again unless the camera is fixed.
    FixedCameraUpdate(0.1f);
    CameraData = _combatCamera;
}

void CameraPlayerFollower::FollowProjectile(Projectile& projectile) { _projectileToFollow = projectile; }

void CameraPlayerFollower::UnfollowProjectile() { _projectileToFollow = {}; }

void CameraPlayerFollower::ResetCombat() {
    _combatTarget = nullptr;
    _combatTimer = 0;
    // Also cancels the half second after a battle area. With the timer at 0 the view cuts to the
    // classic pose instead of fading, while the pan still winds down.
    _isCameraFixed = false;
}

void CameraPlayerFollower::SetAlwaysCombat(bool isAlwaysCombat) {
    _isAlwaysCombat = isAlwaysCombat;
    _latestCombatCameraTargetDirection = ToXZ(_target->GetObject().Forward());
}

} // namespace Vantor
