/*
 * Tests points in the object's own space, where the area is a square from -0.5 to 0.5 on x and z,
 * so moving, turning or scaling the object needs no code here.
 */
#include "world/buildings/AreaChecker.h"

#include <cmath>

namespace Vantor {

static constexpr float HalfHeight = 50;

bool AreaChecker::Contains(Vector3 position) const { return IsActiveInTree() && IsEnabled() && Covers(position); }

bool AreaChecker::Covers(Vector3 position) const {
    Vector3 local = GetObject().PointToLocal(position);
    return std::abs(local.x) <= 0.5f && std::abs(local.z) <= 0.5f;
}

Box AreaChecker::GetBounds() const {
    Vector3 least = TransformPoint(Vector3(-0.5f)), most = TransformPoint(Vector3(0.5f));
    // Turning can swap which corner is smaller, so the half sizes are made positive.
    return {(least + most) / 2, {std::abs(most.x - least.x) / 2, HalfHeight, std::abs(most.z - least.z) / 2}};
}

} // namespace Vantor
