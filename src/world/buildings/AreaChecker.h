#pragma once

#include "core/Core.h"
#include "platform/data/Type.h"
#include "platform/scene/Object.h"

namespace Vantor {

// Marks an area of the ground, such as a shop, room or district. It is a unit square, so its object's scale is its size. Its height is
// unlimited.
class AreaChecker final : public Component {
public:
    bool Contains(Vector3 position) const; // always false while inactive
    bool Covers(Vector3 position) const; // the same test, even while inactive

    float CalculateDistance(Vector3 position) const { return Distance(GetObject().Position(), position); } // to its middle

    Box GetBounds() const; // for a rotated area, the box between two opposite corners

    Vector3 TransformPoint(Vector3 point) const { return GetObject().PointToWorld(point); }

    static void Describe(Describer<AreaChecker>&) {}
};

} // namespace Vantor
