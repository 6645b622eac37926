#pragma once

#include "core/Core.h"
#include "platform/physics/Joints.h"

#include <functional>

namespace Vantor {

// Runs the callback later, unless the target is deactivated or destroyed first. With 0 frames or less it runs inside the call.
RoutineHandle AfterTime(Component& target, float time, Function<void()> onDelay); // scaled seconds
RoutineHandle AfterFrames(Component& target, int frameCount, Function<void()> onDelay);

enum class JointType : uint8_t { Fixed, Unsupported };

// The saved settings of a fixed joint, from which LoadJoint recreates it. Other joints are not supported.
struct JointData {
    JointType MyType = JointType::Unsupported;
    Ref<Body> ConnectedBody;
    bool EnableCollision = false;
    float BreakForce = 0, BreakTorque = 0;
    Vector3 Anchor, ConnectedAnchor;
};

JointData SaveJoint(const Joint* joint); // not used in this city
FixedJoint& LoadJoint(const JointData& data, Body& toCreate); // not used in this city

} // namespace Vantor
