#pragma once

#include "core/Core.h"
#include "platform/math/Math.h"

#include <span>

namespace Vantor {

// What a guide would say about the way to a goal: where to head now, and how far it still is.
struct WayAhead {
    Vector3 Next;
    float Length = 0; // m along the way, seen from above
    bool IsStraight = true; // nothing stands between

    static WayAhead Straight(Vector3 from, Vector3 to);
    static WayAhead OnFoot(Vector3 from, Vector3 to); // around whatever stands between; straight if no way leads there
    static WayAhead Along(std::span<const Vector3> route, Vector3 from, Vector3 to); // for a car, which needs to turn in early
};

} // namespace Vantor
