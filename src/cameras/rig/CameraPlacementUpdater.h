#pragma once

#include "cameras/rig/CameraData.h"
#include "platform/scene/Object.h"

namespace Vantor {

// One way of placing the gameplay camera, updated late in every frame. A new updater blends in from the previous one's pose.
class CameraPlacementUpdaterBase {
public:
    explicit CameraPlacementUpdaterBase(Object& moveTransform) : _moveTransform(moveTransform) {}

    virtual ~CameraPlacementUpdaterBase() = default;
    virtual void Update(float deltaTime) = 0;

    Vantor::CameraData CameraData; // the result of the last update

protected:
    void Apply(const Vantor::CameraData& data) { _moveTransform->SetPose(data.GetPose()); }

    Object& MoveTransform() const { return *_moveTransform; }

private:
    Ref<Object> _moveTransform; // the root of the rig
};

// Base of the updaters that follow a target.
template <class T> class CameraTargetFollower : public CameraPlacementUpdaterBase {
public:
    using CameraPlacementUpdaterBase::CameraPlacementUpdaterBase;

    virtual void SetTarget(T& target) { _target = target; } // without a blend

    virtual void SetTargetSmoothed(T& target, const Vantor::CameraData&) { SetTarget(target); } // blends in from the given pose

protected:
    Ref<T> _target;
};

} // namespace Vantor
