#pragma once

#include "cameras/rig/CameraData.h"
#include "platform/scene/Object.h"

namespace Vantor {

// One way to place the gameplay camera, late in every frame. The next one begins where the last has left it.
class CameraPlacementUpdaterBase {
public:
    explicit CameraPlacementUpdaterBase(Object& moveTransform) : _moveTransform(moveTransform) {}

    virtual ~CameraPlacementUpdaterBase() = default;
    virtual void Update(float deltaTime) = 0;

    Vantor::CameraData CameraData; // the last one

protected:
    void Apply(const Vantor::CameraData& data) { _moveTransform->SetPose(data.GetPose()); }

    Object& MoveTransform() const { return *_moveTransform; }

private:
    Ref<Object> _moveTransform; // the root of the rig
};

// Those that follow something.
template <class T> class CameraTargetFollower : public CameraPlacementUpdaterBase {
public:
    using CameraPlacementUpdaterBase::CameraPlacementUpdaterBase;

    virtual void SetTarget(T& target) { _target = target; } // at once

    virtual void SetTargetSmoothed(T& target, const Vantor::CameraData&) { SetTarget(target); } // from where the camera is now

protected:
    Ref<T> _target;
};

} // namespace Vantor
