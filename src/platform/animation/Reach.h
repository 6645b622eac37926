#pragma once

#include "platform/math/Math.h"

namespace Vantor::Platform {

// An arm or a leg at rest: from its first joint to the second, and from there to its tip.
struct Limb {
    Vector3 Upper, Lower;
};

struct LimbTurns {
    Quaternion Upper, Lower;
};

enum class Bends { Back, Forward }; // which way the lower bone bends: back for knees, forward for elbows

// Two-bone inverse kinematics. The target is relative to the first joint; if it is out of reach, the limb stretches towards it.
LimbTurns Reach(const Limb& limb, Vector3 target, Bends way);

} // namespace Vantor::Platform
