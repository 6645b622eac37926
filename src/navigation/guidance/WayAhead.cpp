#include "navigation/guidance/WayAhead.h"

#include "core/geometry/VectorExtensions.h"
#include "core/utility/Helper.h"
#include "platform/navigation/Navigation.h"

#include <vector>

namespace Vantor {

WayAhead WayAhead::Straight(Vector3 from, Vector3 to) { return {to, Flat(to - from).Length(), true}; }

// Heads for a point some way ahead, so that the direction turns smoothly at a corner.
static WayAhead Follow(std::span<const Vector3> corners, Vector3 from, float lookAhead) {
    WayAhead way{corners.back(), 0, false};
    for (Vector3 corner : corners) {
        float leg = Flat(corner - from).Length();
        if (way.Length < lookAhead && way.Length + leg >= lookAhead) way.Next = MoveTowards(from, corner, lookAhead - way.Length);
        way.Length += leg;
        from = corner;
    }
    return way;
}

WayAhead WayAhead::OnFoot(Vector3 from, Vector3 to) {
    constexpr float reach = 4, missed = 3, lookAhead = 3; // m; goals such as crates and benches stand beside walkable ground
    std::optional<Vector3> start = Navigation::Nearest(from, reach), end = Navigation::Nearest(to, reach);
    if (!start || !end || !Navigation::WalkStraight(*start, *end, {})) return Straight(from, to); // no search where nothing stands between
    std::vector<Vector3> corners;
    if (Navigation::FindPath(*start, *end, {}, corners) == PathStatus::Invalid || corners.size() < 3 ||
        Flat(corners.back() - to).Length() > missed)
        return Straight(from, to);
    corners.front() = from;
    corners.push_back(to);
    return Follow(corners, from, lookAhead);
}

WayAhead WayAhead::Along(std::span<const Vector3> route, Vector3 from, Vector3 to) {
    constexpr float lookAhead = 12; // m
    int closest = FindClosestSegmentIndex(route, from);
    if (closest < 0) return Straight(from, to);
    std::vector<Vector3> corners{CalculateClosestPointOnSegment(route[closest], route[closest + 1], from)};
    corners.insert(corners.end(), route.begin() + closest + 1, route.end());
    corners.push_back(to);
    return Follow(corners, from, lookAhead);
}

} // namespace Vantor
