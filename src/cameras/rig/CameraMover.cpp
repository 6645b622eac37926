/*
 * Decides what places the gameplay camera and passes control between the player follower, the car
 * follower and two fixed updaters. OnStart builds them on one rig root, and OnPlayerCreated begins
 * with the player follower. In the late update the current one moves the rig, then the player's
 * car decides whether to switch. A takeover hands the last CameraData to the next updater, which
 * can blend from it. Scripted looks go through CameraIntro, and the late update leaves the
 * updaters alone until it has finished.
 */
#include "cameras/rig/CameraMover.h"

#include "cameras/rig/CameraCarFollower.h"
#include "cameras/rig/CameraPages.h"
#include "core/geometry/VectorExtensions.h"
#include "core/services/Services.h"
#include "platform/time/Clock.h"
#include "player/hub/PlayerService.h"
#include "story/LastingSteps.h"
#include "story/QuestLineStateService.h"
#include "transport/seats/CharacterTransportService.h"
#include "ui/overheads/UIOverheadSystem.h"
#include "ui/root/UISystem.h"
#include "units/character/Player.h"

namespace Vantor {

// Both are defined here because destroying the unique_ptr needs the complete CameraCarFollower,
// which the header only declares.
CameraMover::CameraMover() = default;
CameraMover::~CameraMover() = default;

void CameraMover::OnStart() {
    const auto& config = Content::Only<CameraConfig>();
    auto& rig = Services::Get<CameraSceneSetup>();
    Object& root = rig.CameraFollowerTransform();
    _playerTuning = config.PlayerFollower;
    _carTuning = config.CarFollower;
    // The pages write into the mover's copies, and the followers below are built from the same
    // copies. The loaded content itself stays as it was.
    AddCameraPages(_playerTuning, _carTuning, _culling);
    _playerFollower.emplace(root, _mainCameraService->GameplayCamera(), _playerTuning);
    _carFollower = std::make_unique<CameraCarFollower>(root, _mainCameraService->GameplayCamera(), _carTuning);
    Services::Get<CharacterTransportService>().CarExiting.Subscribe(*this, &CameraMover::OnCarExiting);
    _fixedRotationTargetFollower.emplace(root, _playerTuning);
    _fixedCameraPlacementUpdater.emplace(root);
    _minimapCameraController = Make<MinimapCameraController>(
        Services::Get<IMinimapCameraConfigProvider>().Provide(config), rig.MinimapCamera(), rig.NormalCameraBase());
    _cameraIntro = Make<CameraIntro>(rig.CameraIntroMoveRoot(), config.CameraIntro);
    _shake.emplace(rig.ShakeRoot());
    // Later steps overwrite earlier ones, so the last one found decides. If none is done, the flag
    // keeps its value.
    for (const auto* step : Services::Get<QuestLineStateService>().FindDone<DisableCameraFlightConfig>()) NoCameraFlight = !step->IsActive;
}

void CameraMover::OnPlayerCreated(Player& player) {
    _playerFollower->SetTarget(player);
    _currentPlacementUpdater = &*_playerFollower;
    // Must follow SetTarget, whose own update derives a heading from the leash. The player's
    // facing then replaces it.
    ForcePlayerCameraOrientation(player.GetObject().GetPose());
}

void CameraMover::OnLateUpdate() {
    _culling.LateUpdate(_mainCameraService->GameplayCamera());
    UISystem::Get<UIOverheadSystem>().SetCameraIntroFinished(IsCameraIntroFinished());
    _minimapCameraController->RefreshActive();
    if (ForceIntro || !IsCameraIntroFinished() || !_currentPlacementUpdater) return;
    _currentPlacementUpdater->Update(Clock::Delta());
    // Switching after the update lets the new follower start from this frame's pose. The minimap
    // skips the frame of a switch.
    if (!SwitchFollower() && (IsFollowingPlayer() || IsFollowingCar())) _minimapCameraController->Update();
}

bool CameraMover::IsFollowingCar() const { return _carFollower && _currentPlacementUpdater == _carFollower.get(); }

void CameraMover::FollowProjectile(Projectile& projectile) {
    if (IsFollowingPlayer()) _playerFollower->FollowProjectile(projectile);
}

void CameraMover::UnfollowProjectile() {
    if (IsFollowingPlayer()) _playerFollower->UnfollowProjectile();
}

bool CameraMover::IsCarCameraLerpCompleted() const { return IsFollowingCar() && _carFollower->IsLerpCompleted(); }

// Switches between the two followers as the player enters a car or cancels the entry. Fixed placements are left alone.
bool CameraMover::SwitchFollower() {
    Car* car = Services::Get<PlayerService>().CarEntererComponent().CurrentCar.Get();
    // OnCarExiting clears _switched while CurrentCar is still set. Until the car is gone here, the
    // second branch below can't take the camera back to it.
    if (!car) _switched = true;
    if (!car && IsFollowingCar())
        FollowPlayer();
    else if (car && _switched && IsFollowingPlayer())
        FollowCar(*car);
    else
        return false;
    return true;
}

void CameraMover::FollowPlayer() {
    // CurrentData refers to the outgoing updater, so it must be passed on before the pointer
    // changes.
    _playerFollower->SetTargetSmoothed(Services::Get<PlayerService>().Player(), CurrentData());
    _carFollower->StopFx();
    _currentPlacementUpdater = &*_playerFollower;
}

void CameraMover::FollowCar(Car& car) {
    _carFollower->SetTargetSmoothed(car, CurrentData());
    _currentPlacementUpdater = &*_carFollower;
}

void CameraMover::OnCarExiting(const TransportExitEventArgs& args) {
    auto& player = Services::Get<PlayerService>();
    if (!IsFollowingCar() || &args.Character != &player.Player() || &args.Car != player.CarEntererComponent().CurrentCar.Get()) return;
    FollowPlayer();
    _switched = false;
}

// Choosing the updater

const CameraData& CameraMover::CurrentData() const {
    // Starting a fixed view or a follower before there is a current updater ends here, because
    // there is no pose to blend from.
    if (!_currentPlacementUpdater) throw InvalidOperation("The camera follows nobody yet");
    return _currentPlacementUpdater->CameraData;
}

void CameraMover::StartFixedRotationTargetFollow(const Object& target, Quaternion rotation) {
    _fixedRotationTargetFollower->PrepareUpdate(target, rotation, CurrentData());
    _carFollower->StopFx();
    _currentPlacementUpdater = &*_fixedRotationTargetFollower;
}

void CameraMover::StartFixedPlacement(const Pose& pose, float blendDuration) {
    _fixedCameraPlacementUpdater->PrepareUpdate(pose, blendDuration, CurrentData());
    _carFollower->StopFx();
    _currentPlacementUpdater = &*_fixedCameraPlacementUpdater;
}

void CameraMover::StartSelfControlledTargetFollow() {
    Car* car = Services::Get<PlayerService>().CarEntererComponent().CurrentCar.Get();
    car ? FollowCar(*car) : FollowPlayer();
}

// Scripted looks

// The return is the mover's own routine, so the camera also comes back when the caller is stopped.
Routine CameraMover::FinishGranularLookRoutine() {
    RoutineHandle returning = StartRoutine([this]() -> Routine {
        constexpr float stay = 0.5f; // seconds
        // Frames under ForceIntro don't count, so a cinematic prolongs the stay by its own length.
        for (float passed = 0; passed < stay; co_await NextFrame())
            if (!ForceIntro) passed += Clock::Delta();
        co_await _cameraIntro->ReturnFromGranularRoutine();
    });
    co_await Until([&returning] { return !returning.IsRunning(); });
}

Routine CameraMover::ReturnFromGranularToPlayerRoutine(float duration, Ease ease) {
    Pose pose = IsFollowingPlayer() ? _playerFollower->GetCameraCoords() : CurrentData().GetPose(); // in a house another updater follows
    co_await _cameraIntro->ReturnFromGranularRoutine(pose, duration, ease);
}

Routine CameraMover::ReturnFromGranularToCarRoutine(float duration, Ease ease) {
    co_await _cameraIntro->ReturnFromGranularRoutine(
        IsFollowingCar() ? _carFollower->GetCameraCoords() : CurrentData().GetPose(), duration, ease);
}

Routine CameraMover::ForcePlayerCameraOrientationRoutine(Pose pose, float duration, Ease ease) {
    co_await _cameraIntro->LookGranularRoutine(pose, duration, ease);
    // The look ends without a flight because the follower takes over the same heading at once.
    // Until it has ended, the late update returns before it reaches an updater.
    _cameraIntro->ReturnFromGranularInstant();
    _currentPlacementUpdater = &*_playerFollower; // in a house another one followed, and would turn the camera back
    _playerFollower->ForceCameraOrientation(pose);
}

Pose CameraMover::CalculateGranularTargetLookPlacement(Vector3 position) const {
    // Works on a copy: distance, pitch and heading stay those of the current updater, and the
    // camera itself doesn't move.
    CameraData data = CurrentData();
    data.Center = position;
    return data.GetPose();
}

Pose CameraMover::CalculateGranularTargetLookPlacement(Vector3 position, Quaternion rotation) const {
    CameraData data = _playerFollower->CameraData; // it takes over there, also from the one in a house, which looks down more steeply
    data.Center = position;
    data.Forward = ToXZ(rotation * Vector3(0, 0, 1));
    return data.GetPose();
}

} // namespace Vantor
