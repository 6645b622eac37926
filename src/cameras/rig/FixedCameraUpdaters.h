#pragma once

#include "cameras/rig/CameraConfig.h"
#include "cameras/rig/CameraPlacementUpdater.h"

namespace Vantor {

// Blends the camera to a fixed pose and holds it there.
class FixedCameraPlacementUpdater final : public CameraPlacementUpdaterBase {
public:
    using CameraPlacementUpdaterBase::CameraPlacementUpdaterBase;

    // Throws ArgumentError, and changes nothing, if the pose does not look down at the ground.
    void PrepareUpdate(const Pose& pose, float blendDuration, const Vantor::CameraData& startCameraData);
    void Update(float deltaTime) override;

private:
    Vantor::CameraData _startCameraData, _finishCameraData;
    float _blendDuration = 0, _blendProgress = 0;
};

// Follows a target from a fixed direction. Used in buildings.
class FixedRotationTargetFollower final : public CameraPlacementUpdaterBase {
public:
    FixedRotationTargetFollower(Object& moveTransform, const CameraPlayerFollowerConfig& config)
        : CameraPlacementUpdaterBase(moveTransform), _config(config) {}

    void PrepareUpdate(const Object& target, Quaternion rotation, const Vantor::CameraData& startCameraData);
    void Update(float deltaTime) override;

private:
    const CameraPlayerFollowerConfig& _config; // uses the combat distance and angle
    Ref<const Object> _target;
    Vector2 _forward;
    Vantor::CameraData _startCameraData;
    float _blendProgress = 0;
};

} // namespace Vantor
