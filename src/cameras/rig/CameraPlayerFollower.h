#pragma once

#include "cameras/rig/CameraConfig.h"
#include "cameras/rig/CameraPlacementUpdater.h"
#include "cameras/scripted/DirectionArea.h"
#include "core/utility/GameplayCameraWrapper.h"
#include "units/character/Player.h"

namespace Vantor {

class Projectile;

// Follows the player on foot, blending between two modes. In the city the player drags the camera along as on a leash, so it turns without
// being steered. In a fight it looks from a fixed side at the midpoint between the player and the enemy.
class CameraPlayerFollower final : public CameraTargetFollower<Player> {
public:
    CameraPlayerFollower(Object& moveTransform, GameplayCameraWrapper& camera, const CameraPlayerFollowerConfig& config);

    void SetTarget(Player& target) override;
    void SetTargetSmoothed(Player& target, const Vantor::CameraData& data) override;
    void Update(float deltaTime) override;

    void CameraFlyToPlayer(float offset); // starts at that multiple of the usual distance
    void ForceCameraOrientation(const Pose& pose); // looks at the pose's position, along its forward axis
    void ForceInstantCombat();
    void ResetCombat();
    void FollowProjectile(Projectile& projectile); // only stored: the framing does not depend on it
    void UnfollowProjectile();

    void SetZoomProgressClamped(float progress) { _zoom = Clamp01(progress); }

    void SetCombatZoomUnclamped(float progress) { _combatZoom = progress; }

    void SetAlwaysCombat(bool isAlwaysCombat);
    Pose GetCameraCoords(); // the pose at which following will resume

private:
    bool IsCameraFixedByBattle(float deltaTime);
    void UpdateRotateCameraInput();
    void CombatModeDataUpdate(float deltaTime);
    void ClassicCameraUpdate(float share);
    void FixedCameraUpdate(float deltaTime);
    void ChooseCombatDirection();
    void OrthoMovementUpdate(float share, float deltaTime);
    void ModifyOrthoMovement(Vector3 velocity, float deltaTime);
    float GetClassicCameraSlowness() const;
    float CombatShare() const;
    Vector3 GetTruePlayerPosition() const;

    bool IsBlendingIn() const { return _smoothTargetTimer < _config.LerpTime + _config.PreLerpTime; }

    const CameraPlayerFollowerConfig& _config;
    GameplayCameraWrapper& _camera;
    float _initialFov;
    Vantor::CameraData _classicCamera, _combatCamera;
    float _zoom, _combatZoom = 1; // factors of the two distances

    Vector3 _classicPosition; // the end of the leash
    float _orthoMovement = 0; // the look-ahead: -1 left to 1 right
    Vector3 _orthoShift, _panningVector; // offsets of the look point, from the look-ahead and from combat

    float _combatTimer = 0;
    Ref<Character> _combatTarget;
    Ref<Projectile> _projectileToFollow;
    bool _isCameraFixed = false, _isAlwaysCombat = false;
    float _fixCameraSwitchTimeElapsed = 0; // seconds since the player left the battle area
    Ref<DirectionArea> _latestCombatCameraDirectionArea;
    Vector2 _latestCombatCameraTargetDirection;

    float _smoothTargetTimer; // seconds since this follower took over
    Vantor::CameraData _lerpInitialData;

    Vector2 _lastPosition; // of the finger that turns the camera
    bool _touchingCameraBefore = false;
    float _deltaAngleInput = 0;
};

} // namespace Vantor
