#pragma once

#include "core/Core.h"
#include "platform/physics/Joints.h"

#include <functional>

namespace Vantor {

// Later, unless the target is switched off or gone by then. 0 frames or less: at once, inside the call.
RoutineHandle AfterTime(Component& target, float time, std::function<void()> onDelay); // scaled seconds
RoutineHandle AfterFrames(Component& target, int frameCount, std::function<void()> onDelay);

enum class JointType : uint8_t { Fixed, Unsupported };

// A fixed joint that can be made anew. Others are not kept.
struct JointData {
    JointType MyType = JointType::Unsupported;
    Ref<Body> ConnectedBody;
    bool EnableCollision = false;
    float BreakForce = 0, BreakTorque = 0;
    Vector3 Anchor, ConnectedAnchor;
};

JointData SaveJoint(const Joint* joint);
FixedJoint& LoadJoint(const JointData& data, Body& toCreate);

} // namespace Vantor
