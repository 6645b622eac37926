#pragma once

#include "cameras/rig/CameraCulling.h"
#include "cameras/rig/CameraPlayerFollower.h"
#include "cameras/rig/FixedCameraUpdaters.h"
#include "cameras/rig/MinimapCameraController.h"
#include "cameras/scripted/CameraIntro.h"
#include "cameras/scripted/CameraShake.h"
#include "core/services/Hooks.h"
#include "units/character/PlayerHooks.h"
#include "world/rendering/CameraSceneSetup.h"
#include "world/rendering/MainCameraService.h"

namespace Vantor {

class CameraCarFollower;
class Car;
class DebugMenuService;
struct TransportExitEventArgs;

// Controls the gameplay camera. One updater at a time places it in the late update. Scripted looks fly it away from there and back.
class CameraMover final : public Owner, public IService, public IStart, public ILateUpdate, public IPlayerCreated {
public:
    using ComesAfter = ServiceList<DebugMenuService>; // OnStart adds its pages to the menu

    CameraMover();
    ~CameraMover() override;

    bool ForceIntro = false; // freezes the rig while a cinematic uses its own camera
    bool NoCameraFlight = false; // quests must not start camera flights by themselves

    void OnStart() override;
    void OnLateUpdate() override;

    void SetMinimapActive(bool isActive) { _minimapCameraController->SetActive(isActive); } // not used in this city

    // Not used in this city.
    Vector2 GetMinimapPosition(Vector3 position) const { return _minimapCameraController->FromPositionToViewPort(position); }

    void OnPlayerCreated(Player& player) override; // starts following the player

    // Choosing the updater
    void StartFixedRotationTargetFollow(const Object& target, Quaternion rotation);
    void StartFixedPlacement(const Pose& pose, float blendDuration); // not used in this city
    void StartSelfControlledTargetFollow(); // back to the player, or to the player's car
    bool IsCarCameraLerpCompleted() const;

    // Scripted looks. A look holds until a return; meanwhile the player stands still and takes no damage.
    bool IsCameraIntroFinished() const { return !_cameraIntro || _cameraIntro->Finished(); }

    Routine LookGranularRoutine(Pose pose, float duration, Ease ease) { return _cameraIntro->LookGranularRoutine(pose, duration, ease); }

    void LookGranularInstant(const Pose& pose) { _cameraIntro->LookGranularInstant(pose); }

    Routine LookGranularWithJumpRoutine(const Object& lockedCameraPivot, float height, float time) {
        return _cameraIntro->LookGranularWithJumpRoutine(lockedCameraPivot.GetPose(), height, time);
    }

    void LookGranular(const Object& target, Function<void()> onFlyIn, Function<void()> onEnd, float timeInReducement) {
        _cameraIntro->LookGranular(target, std::move(onFlyIn), std::move(onEnd), timeInReducement);
    }

    Routine RotateAbout(Vector3 pivotPosition, float angleToRotate, float time, Ease ease) {
        return _cameraIntro->RotateAbout(pivotPosition, angleToRotate, time, ease);
    }

    void StartRotation(Vector3 pivot, float anglePerSec) { _cameraIntro->StartRotation(pivot, anglePerSec); }

    void StopRotation() { _cameraIntro->StopRotation(); }

    Routine StartFollowTargetRoutine(Ref<Object> target) { return _cameraIntro->StartFollowTargetRoutine(target); }

    void StopFollowTarget() { _cameraIntro->StopFollowTarget(); }

    Routine FinishGranularLookRoutine(); // stays for a moment, then flies back

    Routine ReturnFromGranularRoutine(float duration, Ease ease) { return _cameraIntro->ReturnFromGranularRoutine(duration, ease); }

    Routine ReturnFromGranularToPlayerRoutine(float duration, Ease ease);
    Routine ReturnFromGranularToCarRoutine(float duration, Ease ease);

    void ReturnFromGranularInstant() { _cameraIntro->ReturnFromGranularInstant(); }

    // The camera pose that looks at the position from the current direction.
    Pose CalculateGranularTargetLookPlacement(Vector3 position) const;
    Pose CalculateGranularTargetLookPlacement(Vector3 position, Quaternion rotation) const; // or along the given rotation

    // Following the player
    void ForcePlayerCameraOrientation(const Pose& pose) { _playerFollower->ForceCameraOrientation(pose); }

    Routine ForcePlayerCameraOrientationRoutine(Pose pose, float duration, Ease ease);

    void CameraFlyToPlayer(float offset) { _playerFollower->CameraFlyToPlayer(offset); }

    void ResetCombatCamera() { _playerFollower->ResetCombat(); }

    void ForceInstantCombat() { _playerFollower->ForceInstantCombat(); }

    // Not used in this city. Both are ignored unless the camera follows the player on foot.
    void FollowProjectile(Projectile& projectile);
    void UnfollowProjectile();

    void SetZoomProgress(float progress) { _playerFollower->SetZoomProgressClamped(progress); } // 0 to 1

    void SetCombatZoomUnclamped(float progress) { _playerFollower->SetCombatZoomUnclamped(progress); }

    void SetIsAlwaysCombat(bool isAlwaysCombat) { _playerFollower->SetAlwaysCombat(isAlwaysCombat); }

    void ShakeCamera(CameraShakeParameters::Type type) { _shake->ShakeCamera(type); }

    void SetShakesEnabled(bool isEnabled) { _shake->SetEnabled(isEnabled); } // not used in this city

    // View distance
    void SetCustomCullingMatrixEnabled(bool isEnabled) { _culling.IsCustomCullingMatrixEnabled = isEnabled; }

    std::optional<Matrix4> TryCalculateCustomCullingMatrix(const Camera& camera) const {
        return _culling.TryCalculateCustomCullingMatrix(camera);
    }

    void SetCameraFarPlane(float distance) { _culling.SetCameraFarPlane(_mainCameraService->GameplayCamera(), distance); }

    void SetCameraFarPlaneByLayer(float farDistance, float generalDistance) {
        _culling.SetCameraFarPlaneByLayer(_mainCameraService->GameplayCamera(), farDistance, generalDistance);
    }

    void IncreaseClipPlane() { _culling.IncreaseClipPlane(_mainCameraService->GameplayCamera()); }

    void DecreaseClipPlane() { _culling.DecreaseClipPlane(_mainCameraService->GameplayCamera()); }

private:
    const CameraData& CurrentData() const;
    bool IsFollowingCar() const;

    bool IsFollowingPlayer() const { return _playerFollower && _currentPlacementUpdater == &*_playerFollower; }

    bool SwitchFollower();
    void FollowPlayer();
    void FollowCar(Car& car);
    void OnCarExiting(const TransportExitEventArgs& args);

    Uses<MainCameraService> _mainCameraService;
    CameraPlayerFollowerConfig _playerTuning; // copies of the content, which the developer menu may change
    CameraCarFollowerConfig _carTuning;
    std::optional<CameraPlayerFollower> _playerFollower;
    std::unique_ptr<CameraCarFollower> _carFollower;
    bool _switched = true; // false while the player gets out of a car, which must not draw the camera back
    std::optional<FixedRotationTargetFollower> _fixedRotationTargetFollower;
    std::optional<FixedCameraPlacementUpdater> _fixedCameraPlacementUpdater;
    CameraPlacementUpdaterBase* _currentPlacementUpdater = nullptr; // points to one of the updaters above
    Own<MinimapCameraController> _minimapCameraController;
    Own<CameraIntro> _cameraIntro;
    std::optional<CameraShake> _shake;
    CameraCulling _culling;
};

} // namespace Vantor
