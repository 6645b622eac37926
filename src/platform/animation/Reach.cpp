#include "platform/animation/Reach.h"

#include <algorithm>
#include <cmath>

namespace Vantor::Platform {

LimbTurns Reach(const Limb& limb, Vector3 target, Bends way) {
    const auto& [upper, lower] = limb;
    // The second joint turns about x only. Turned by an angle, the tip is as far away as the target where
    //     along * cos(angle) + across * sin(angle) = wanted
    float along = upper.y * lower.y + upper.z * lower.z, across = upper.z * lower.y - upper.y * lower.z;
    float most = std::hypot(along, across);
    float wanted = (Dot(target, target) - Dot(upper, upper) - Dot(lower, lower)) / 2 - upper.x * lower.x;
    float bend = most > 0 ? std::acos(std::clamp(wanted / most, -1.0f, 1.0f)) : 0;
    float straightest = std::atan2(across, along);
    float angle = way == Bends::Back ? std::max(0.0f, straightest + bend) : std::min(0.0f, straightest - bend); // never bends the wrong way

    Quaternion turn = AngleAxis(angle * ToDegrees, {1, 0, 0});
    return {FromTo(upper + turn * lower, target), turn};
}

} // namespace Vantor::Platform
