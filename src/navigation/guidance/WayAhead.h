#pragma once

#include "core/Core.h"
#include "platform/math/Math.h"

#include <span>
#include <vector>

namespace Vantor {

// What a guide would say about the way to a goal: where to head now, and how far it still is.
struct WayAhead {
    Vector3 Next;
    float Length = 0; // m along the way, seen from above
    bool IsStraight = true; // nothing stands between

    static WayAhead Straight(Vector3 from, Vector3 to);
    static WayAhead OnFoot(Vector3 from, Vector3 to); // around whatever stands between, as near as one can walk
    static WayAhead Along(std::span<const Vector3> route, Vector3 from, Vector3 to); // for a car, which needs to turn in early
};

// The way on foot to a goal, for a guide that looks at it again and again. It remembers the path: a search costs far more than a look.
class WalkedWay {
public:
    WayAhead Look(Vector3 from, Vector3 to); // as WayAhead::OnFoot

private:
    bool IsOld(Vector3 from, Vector3 to) const;

    std::vector<Vector3> _corners; // as found; empty if there is no ground to walk on
    Vector3 _goal;
    bool _isComplete = false; // the path leads all the way
    double _searchedAt = -1; // game time; negative: never
};

} // namespace Vantor
