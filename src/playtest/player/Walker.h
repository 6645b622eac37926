#pragma once

#include "core/Core.h"
#include "platform/math/Math.h"
#include "player/input/StickFinger.h"

#include <optional>
#include <vector>

namespace Vantor {

// The test player's thumb on the stick while on foot. It follows the navigation mesh, and sidesteps what the mesh does not know.
class Walker {
public:
    ~Walker() { Stand(); }

    void Towards(Vector3 goal); // once a frame; where the mesh ends, it goes straight on
    void Stand();

private:
    bool IsOpen(Vector3 from, Vector3 to); // the path between them meets no closed gate
    Vector3 NextStop(Vector3 here, Vector3 goal); // the goal, or a place on the way round

    std::optional<Vector3> _detour;
    Vector3 _lastGoal;
    double _plannedAt = -100;
    StickFinger _finger;
    std::vector<Vector3> _corners;
    Vector3 _lastPlace;
    double _movedAt = 0, _sidestepEnd = 0;
    float _sidestepAngle = 70;
};

} // namespace Vantor
