#pragma once

#include "cameras/rig/CameraConfig.h"
#include "cameras/rig/CameraPlacementUpdater.h"
#include "core/utility/GameplayCameraWrapper.h"
#include "vehicles/body/Car.h"

namespace Vantor {

// Follows the player's car. With speed the camera sinks and widens its view; at top speed wind lines and shakes are added.
class CameraCarFollower final : public CameraTargetFollower<Car> {
public:
    CameraCarFollower(Object& moveTransform, GameplayCameraWrapper& camera, const CameraCarFollowerConfig& config)
        : CameraTargetFollower(moveTransform), _config(config), _camera(camera) {}

    void SetTarget(Car& target) override;
    void SetTargetSmoothed(Car& target, const Vantor::CameraData& data) override;
    void Update(float deltaTime) override;

    bool IsLerpCompleted() const { return _lerpTimer >= _config.LerpTime + _config.PreLerpTime; }

    Pose GetCameraCoords() const { return CameraData.GetPose(); }

    void StopFx();

private:
    void UpdateSpeedEffects(float speedShare, float deltaTime);
    Vector2 Chase(float carYaw, float deltaTime);
    Vector2 TurnByHand(bool isTouching);
    Vantor::CameraData PoseFor(Vector2 heading) const;

    const CameraCarFollowerConfig& _config;
    GameplayCameraWrapper& _camera;

    float _rotationAngle = 0; // yaw
    float _currentDistance = 0, _currentHorAngle = 0;
    float _carShift = 0; // m: the camera looks at this height above the car
    Vector3 _funShift; // shifts the look towards the side that the car turns to
    float _lerpTimer = 0; // s since it took over
    Vantor::CameraData _lerpInitialData;
    float _defaultFov = 0;
    float _speedyTimer = 0; // 0 to 1: builds up at top speed
    Vector2 _lastPosition; // of the finger that turns the camera
    bool _touchingCameraBefore = false, _rotatedOutside = false;
};

} // namespace Vantor
