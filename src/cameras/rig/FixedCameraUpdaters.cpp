/*
 * Places the camera by blending from given start data to a goal, with an eased progress that runs
 * from 0 to 1. One updater goes to a fixed pose, the other to a target that may move.
 * PrepareUpdate has to come before Update, since it sets the goal and restarts the progress.
 */
#include "cameras/rig/FixedCameraUpdaters.h"

#include "core/geometry/VectorExtensions.h"
#include "platform/base/Log.h"
#include "platform/time/Ease.h"

#include <algorithm>

namespace Vantor {

void FixedCameraPlacementUpdater::PrepareUpdate(const Pose& pose, float blendDuration, const Vantor::CameraData& startCameraData) {
    Vector3 look = pose.Rotation * Vector3(0, 0, 1);
    // The look axis meets height 0 after -y / look.y: from height 10 with look.y = -0.5 that is
    // 20. A level look has no such point, and the next line rejects it before a field changes.
    float distance = -pose.Position.y / look.y; // to the ground
    if (std::abs(look.y) < 1e-5f || distance <= 0) throw ArgumentError("position: from there the camera does not see the ground");
    _finishCameraData = {pose.Position + look * distance, ToXZ(look), distance, 90 - Angle(look, -WorldUp)};
    _startCameraData = startCameraData;
    _blendDuration = blendDuration;
    _blendProgress = 0;
}

void FixedCameraPlacementUpdater::Update(float deltaTime) {
    // A duration of zero or less goes straight to the goal instead of dividing by it.
    _blendProgress = _blendDuration > 0 ? std::min(_blendProgress + deltaTime / _blendDuration, 1.0f) : 1;
    CameraData = Vantor::CameraData::Lerp(_startCameraData, _finishCameraData, Eased(Ease::InOutQuad, _blendProgress));
    Apply(CameraData);
}

void FixedRotationTargetFollower::PrepareUpdate(const Object& target, Quaternion rotation, const Vantor::CameraData& startCameraData) {
    _target = target;
    _forward = ToXZ(rotation * Vector3(0, 0, 1));
    _startCameraData = startCameraData;
    _blendProgress = 0;
}

void FixedRotationTargetFollower::Update(float deltaTime) {
    _blendProgress = std::min(_blendProgress + deltaTime, 1.0f);
    // Rebuilt on each call, so the blend chases a moving target and, once complete, stays on it
    // without lag.
    Vantor::CameraData target{
        _target->Position() + WorldUp * _config.Shift, _forward, _config.CombatDistance, _config.CombatHorizontalAngle};
    CameraData = Vantor::CameraData::Lerp(_startCameraData, target, Eased(Ease::InOutQuad, _blendProgress));
    Apply(CameraData);
}

} // namespace Vantor
