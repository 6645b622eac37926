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

enum class Bends { Back, Forward }; // which way the far half goes: knees, elbows

// How the two bones turn so that the tip comes to the target, which is seen from the first joint. Too far away: stretched towards it.
LimbTurns Reach(const Limb& limb, Vector3 target, Bends way);

} // namespace Vantor::Platform
