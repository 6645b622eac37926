#include "navigation/guidance/WayAhead.h"

#include "core/geometry/DDraw.h"
#include "core/geometry/VectorExtensions.h"
#include "core/utility/Helper.h"
#include "core/utility/LayerMasks.h"
#include "platform/navigation/Navigation.h"
#include "platform/time/Clock.h"

#include <algorithm>
#include <cmath>
#include <optional>
#include <ranges>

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

// The part of a path that still lies before a point beside it.
static std::vector<Vector3> Rest(std::span<const Vector3> path, Vector3 from) {
    int closest = FindClosestSegmentIndex(path, from);
    if (closest < 0) return {};
    std::vector<Vector3> corners{CalculateClosestPointOnSegment(path[closest], path[closest + 1], from)};
    corners.insert(corners.end(), path.begin() + closest + 1, path.end());
    return corners;
}

// A parked car is soon walked round. An arrow that led round it first would point away from a near goal. So it turns aside no farther than a
// player needs who slides along the car. Behind the car the way must be free: the path may also lead aside for a house.
static Vector3 TurnToGoalBehindCar(std::span<const Vector3> path, Vector3 from, float ground, Vector3 next) {
    constexpr float reach = 12, bonnet = 0.6f, mostAside = 35; // m; m; degrees
    constexpr LayerMask others = LayerMasks::Walls | LayerMasks::Props | MaskOf(Layer::Default) | MaskOf(Layer::Fences);
    Vector3 eye = SetY(from, ground + bonnet), aside = Normalize(Flat(next - from));
    for (Vector3 corner : path | std::views::reverse) {
        Vector3 way = Flat(corner - from), ahead = Normalize(way);
        float length = way.Length();
        if (Angle(ahead, aside) <= mostAside || !DDraw::Raycast(eye, ahead, std::min(length, reach), LayerMasks::Cars, Triggers::Skip)) continue;
        if (DDraw::Raycast(eye, ahead, length, others, Triggers::Skip)) continue;
        Vector3 side = Normalize(aside - ahead * Dot(aside, ahead));
        return from + (ahead * std::cos(mostAside * ToRadians) + side * std::sin(mostAside * ToRadians)) * Flat(next - from).Length();
    }
    return next;
}

bool WalkedWay::IsOld(Vector3 from, Vector3 to) const {
    constexpr float strayed = 1, moved = 1, atCorner = 0.2f; // m
    float keptFor = _isComplete ? 2 : 0.7f; // s; the ground may only just be complete
    if (_searchedAt < 0 || Clock::Time() - _searchedAt > keptFor || Distance(_goal, to) > moved) return true;
    std::vector<Vector3> rest = Rest(_corners, from);
    if (rest.empty()) return false;
    // A player who has cut a corner may stand behind the obstacle there.
    std::optional<NavStop> stop = Navigation::WalkStraight(from, rest[1], {});
    return Flat(rest.front() - from).Length() > strayed || (stop && Flat(rest[1] - stop->Point).Length() > atCorner);
}

WayAhead WalkedWay::Look(Vector3 from, Vector3 to) {
    constexpr float reach = 4, lookAhead = 3, nearest = 0.3f; // m; goals such as crates stand beside walkable ground
    std::optional<Vector3> start = Navigation::Nearest(from, reach), end = Navigation::Nearest(to, reach);
    if (!start || !end || !Navigation::WalkStraight(*start, *end, {})) return WayAhead::Straight(from, to); // nothing stands between
    if (IsOld(*start, to)) {
        _searchedAt = Clock::Time();
        _goal = to;
        // Where no way leads all the way, as to a chest behind a fence to climb, the path ends as near as possible.
        PathStatus status = Navigation::FindPath(*start, *end, {}, _corners);
        _isComplete = status == PathStatus::Complete;
        if (status == PathStatus::Invalid || _corners.size() < 2) _corners.clear();
    }
    std::vector<Vector3> corners = Rest(_corners, from);
    if (corners.empty()) return WayAhead::Straight(from, to);
    corners.front() = from;
    corners.push_back(to);
    WayAhead way = Follow(corners, from, lookAhead);
    // At the end of a fence the point ahead may lie behind the fence.
    for (float ahead = lookAhead / 2; ahead > nearest && Navigation::WalkStraight(*start, way.Next, {}); ahead /= 2)
        way.Next = Follow(corners, from, ahead).Next;
    way.Next = TurnToGoalBehindCar(corners, from, start->y, way.Next);
    return way;
}

WayAhead WayAhead::OnFoot(Vector3 from, Vector3 to) { return WalkedWay().Look(from, to); }

WayAhead WayAhead::Along(std::span<const Vector3> route, Vector3 from, Vector3 to) {
    constexpr float lookAhead = 12; // m
    std::vector<Vector3> corners = Rest(route, from);
    if (corners.empty()) return Straight(from, to);
    corners.push_back(to);
    return Follow(corners, from, lookAhead);
}

} // namespace Vantor
