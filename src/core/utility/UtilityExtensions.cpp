/*
 * Starts delayed callbacks as routines on a component, and copies the settings of a fixed joint to
 * a record and back.
 */
#include "core/utility/UtilityExtensions.h"

#include "platform/base/Log.h"

namespace Vantor {

RoutineHandle AfterTime(Component& target, float time, Function<void()> onDelay) {
    return target.StartRoutine([time, onDelay = std::move(onDelay)]() -> Routine {
        co_await Seconds(time);
        // An empty callback is allowed; the routine then just waits.
        if (onDelay) onDelay();
    });
}

RoutineHandle AfterFrames(Component& target, int frameCount, Function<void()> onDelay) {
    return target.StartRoutine([frameCount, onDelay = std::move(onDelay)]() -> Routine {
        co_await Frames(frameCount);
        if (onDelay) onDelay();
    });
}

JointData SaveJoint(const Joint* joint) {
    // The cast gives null for a null joint as well as for another kind, so both yield a record
    // marked Unsupported.
    auto* fixed = dynamic_cast<const FixedJoint*>(joint);
    if (!fixed) return {};
    return {JointType::Fixed, fixed->Connected, fixed->ConnectedCollide, fixed->BreakForce, fixed->BreakTorque, fixed->Anchor,
        fixed->ConnectedAnchor};
}

FixedJoint& LoadJoint(const JointData& data, Body& toCreate) {
    // Tested before anything is added, so the body's object is unchanged when this throws.
    if (data.MyType != JointType::Fixed) throw OutOfRange("Only fixed joints can be made anew");
    auto& joint = toCreate.GetObject().Add<FixedJoint>();
    joint.Connected = data.ConnectedBody;
    joint.ConnectedCollide = data.EnableCollision;
    joint.BreakForce = data.BreakForce;
    joint.BreakTorque = data.BreakTorque;
    joint.Anchor = data.Anchor;
    joint.ConnectedAnchor = data.ConnectedAnchor;
    return joint;
}

} // namespace Vantor
