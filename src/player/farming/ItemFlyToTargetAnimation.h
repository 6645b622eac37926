#pragma once

#include "core/Core.h"
#include "platform/scene/Object.h"
#include "player/farming/HaulerConfig.h"

#include <optional>

namespace Vantor {

// Flies an item to a moving target and attaches it there. A new flight does not stop the one before; a flight whose item or target is
// destroyed ends without landing.
class ItemFlyToTargetAnimation final : public Owner {
public:
    void AnimateFlyToTarget(Object& item, Object& target, float time, Vector3 posOffset = {});
    void AnimateFlyToTarget(Object& item, Object& target, float time, const TransformVectors& offsetTransform);
    void StopAnimation();

    bool IsAnimated() const { return _flight.has_value(); } // stays true after the landing, until StopAnimation

    bool IsCompleted() const { return _isCompleted; }

    Object* Target() const { return _target.Get(); }

private:
    void Start(Object& item, Object& target, Routine flight);
    Routine Fly(Ref<Object> item, Ref<Object> target, float time, Pose offset, std::optional<Vector3> scale);

    std::optional<RoutineHandle> _flight;
    Ref<Object> _target;
    bool _isCompleted = false;
};

} // namespace Vantor
