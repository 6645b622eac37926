#pragma once

#include "cameras/rig/CameraConfig.h"
#include "cameras/rig/CameraPlacementUpdater.h"
#include "cameras/scripted/DirectionArea.h"
#include "core/utility/GameplayCameraWrapper.h"
#include "player/hub/Player.h"

namespace Vantor {

class Projectile;

// Follows the player on foot, in two ways that blend into each other. In the city he draws it behind him as on a leash, so it turns after
// him without being steered. In a fight it looks from a fixed side, and at the middle between him and his enemy.
class CameraPlayerFollower final : public CameraTargetFollower<Player> {
public:
    CameraPlayerFollower(Object& moveTransform, GameplayCameraWrapper& camera, const CameraPlayerFollowerConfig& config);

    void SetTarget(Player& target) override;
    void SetTargetSmoothed(Player& target, const Vantor::CameraData& data) override;
    void Update(float deltaTime) override;

    void CameraFlyToPlayer(float offset); // from so many distances away
    void ForceCameraOrientation(const Pose& pose); // looks at that place, along its forward axis
    void ForceInstantCombat();
    void ResetCombat();
    void FollowProjectile(Projectile& projectile); // only stored: the framing does not depend on it
    void UnfollowProjectile();

    void SetZoomProgressClamped(float progress) { _zoom = Clamp01(progress); }

    void SetCombatZoomUnclamped(float progress) { _combatZoom = progress; }

    void SetAlwaysCombat(bool isAlwaysCombat);
    Pose GetCameraCoords(); // where it will be when it goes on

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
    float _orthoMovement = 0; // how far it looks ahead: -1 to 1, to the right
    Vector3 _orthoShift, _panningVector; // what that and the fight add to his place

    float _combatTimer = 0;
    Ref<Character> _combatTarget;
    Ref<Projectile> _projectileToFollow;
    bool _isCameraFixed = false, _isAlwaysCombat = false;
    float _fixCameraSwitchTimeElapsed = 0; // outside the battle area
    Ref<DirectionArea> _latestCombatCameraDirectionArea;
    Vector2 _latestCombatCameraTargetDirection;

    float _smoothTargetTimer; // seconds since it came from elsewhere
    Vantor::CameraData _lerpInitialData;

    Vector2 _lastPosition; // of the finger that turns it
    bool _touchingCameraBefore = false;
    float _deltaAngleInput = 0;
};

} // namespace Vantor
