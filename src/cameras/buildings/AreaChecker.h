#pragma once

#include "core/Core.h"
#include "platform/data/Type.h"
#include "platform/scene/Object.h"

namespace Vantor {

// Marks an area of the ground: shops, battle areas, rooms, districts. It is one metre wide, so its object's scale is its size; it reaches
// up and down without end.
class AreaChecker final : public Component {
public:
    bool Contains(Vector3 position) const; // switched off, it contains nothing
    bool Covers(Vector3 position) const; // the same, whether it is on or off

    float CalculateDistance(Vector3 position) const { return Distance(GetObject().Position(), position); } // to its middle

    Box GetBounds() const; // of a turned one: between two opposite corners

    Vector3 TransformPoint(Vector3 point) const { return GetObject().PointToWorld(point); }

    static void Describe(Describer<AreaChecker>&) {}
};

} // namespace Vantor
