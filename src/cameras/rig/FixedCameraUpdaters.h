#pragma once

#include "cameras/rig/CameraConfig.h"
#include "cameras/rig/CameraPlacementUpdater.h"

namespace Vantor {

// Goes to a place and stays there.
class FixedCameraPlacementUpdater final : public CameraPlacementUpdaterBase {
public:
    using CameraPlacementUpdaterBase::CameraPlacementUpdaterBase;

    // One that does not look down onto the ground: ArgumentError, and nothing has changed.
    void PrepareUpdate(const Pose& pose, float blendDuration, const Vantor::CameraData& startCameraData);
    void Update(float deltaTime) override;

private:
    Vantor::CameraData _startCameraData, _finishCameraData;
    float _blendDuration = 0, _blendProgress = 0;
};

// Goes along with somebody, and always looks the same way: in houses.
class FixedRotationTargetFollower final : public CameraPlacementUpdaterBase {
public:
    FixedRotationTargetFollower(Object& moveTransform, const CameraPlayerFollowerConfig& config)
        : CameraPlacementUpdaterBase(moveTransform), _config(config) {}

    void PrepareUpdate(const Object& target, Quaternion rotation, const Vantor::CameraData& startCameraData);
    void Update(float deltaTime) override;

private:
    const CameraPlayerFollowerConfig& _config; // it stands as in a fight
    Ref<const Object> _target;
    Vector2 _forward;
    Vantor::CameraData _startCameraData;
    float _blendProgress = 0;
};

} // namespace Vantor
