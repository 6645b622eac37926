/*
 * Builds the three parts of a route: on foot to the road, along the road, and on foot to the
 * target. The navigation mesh first gives a rough path over the roads; the tiles that it crosses
 * then replace it with their curves, and the walks are joined to the ends of that. BuildPath
 * spreads the work over several frames and fills the result in one go after the last wait.
 */
#include "navigation/routes/RoadNavigationService.h"

#include "core/geometry/ChaikinPathSmoothing.h"
#include "core/geometry/VectorExtensions.h"
#include "core/utility/NavMeshAreas.h"
#include "platform/navigation/Navigation.h"

#include <algorithm>
#include <optional>
#include <span>

namespace Vantor {

namespace {

constexpr float MergeDistance = 0.1f; // m
constexpr NavFilter RoadsOnly{NavMeshAreaMasks::Roads}, AllButRoads{~NavMeshAreaMasks::Roads};

bool IsOnRoad(Vector3 point) {
    // On the road means that the nearest road point within 1 m has the same place seen from above;
    // height alone may differ.
    std::optional<Vector3> road = Navigation::Nearest(point, 1, RoadsOnly);
    return road && Near(Flat(*road), Flat(point));
}

PathStatus FindOffRoadPath(Vector3 from, Vector3 to, std::vector<Vector3>& corners) {
    auto sample = [](Vector3 point) { return Navigation::Nearest(point, 100).value_or(point); };
    return Navigation::FindPath(sample(from), sample(to), {}, corners);
}

// The point at which a straight walk from off the road reaches the road.
std::optional<Vector3> RaycastRoadEdge(Vector3 source, Vector3 target) {
    // Roads are left out of the filter, so the walk stops at their border. A stop at anything
    // else, such as a wall, gives nothing.
    std::optional<NavStop> stop = Navigation::WalkStraight(source, target, AllButRoads);
    return stop && (stop->Areas & NavMeshAreaMasks::Roads) ? std::optional(stop->Point) : std::nullopt;
}

std::optional<Vector3> TryExitOffRoadSegment(Vector3 start, Vector3 end) {
    std::optional<Vector3> road = Navigation::Nearest(start, Distance(start, end), RoadsOnly);
    // The aim is 0.1 m past the nearest road point, so that the walk crosses the border instead of
    // ending on it.
    return road ? RaycastRoadEdge(start, *road + Normalize(*road - start) * 0.1f) : std::nullopt;
}

std::optional<Vector3> TryFindRoadEdgeAlongPathSegment(Vector3 start, Vector3 end) {
    for (auto [a, b] : {std::pair(start, end), std::pair(end, start)}) {
        if (auto edge = RaycastRoadEdge(a, b)) return edge;
        if (auto edge = RaycastRoadEdge(MoveTowards(a, b, 0.01f), b)) return edge; // a corner may lie exactly on a border
    }
    for (Vector3 point : {start, end})
        if (std::optional<NavStop> border = Navigation::ClosestBoundary(point, RoadsOnly)) return border->Point;
    return std::nullopt;
}

// Where the shortest walk from one place to the other first comes to a road.
std::optional<Vector3> TryFindRoadEdge(Vector3 from, Vector3 to) {
    std::vector<Vector3> corners;
    if (IsOnRoad(from) || FindOffRoadPath(from, to, corners) == PathStatus::Invalid) return std::nullopt;
    for (size_t i = 0; i + 1 < corners.size(); ++i) {
        if (auto edge = TryExitOffRoadSegment(corners[i], corners[i + 1])) return edge;
        if (auto edge = TryFindRoadEdgeAlongPathSegment(corners[i], corners[i + 1])) return edge;
    }
    return corners.back();
}

bool FindOnRoads(Vector3 from, Vector3 to, std::vector<Vector3>& points) {
    if (Navigation::FindPath(from, to, RoadsOnly, points) == PathStatus::Invalid) points.clear();
    return !points.empty();
}

// The path along the roads between two places that may lie beside them. Each search has a frame of its own.
RoutineOf<std::vector<Vector3>> BuildRoadNavMeshPath(Vector3 from, Vector3 to) {
    std::vector<Vector3> points;
    if (!FindOnRoads(from, to, points)) {
        // Each edge is sought from its own end, walking towards the other place. Without an edge
        // the place itself is used.
        Vector3 start = TryFindRoadEdge(from, to).value_or(from);
        co_await NextFrame();
        Vector3 end = TryFindRoadEdge(to, from).value_or(to);
        co_await NextFrame();
        FindOnRoads(start, end, points);
    }
    if (points.size() < 2) co_return points;
    constexpr float overshoot = 0.33f; // m: the ends must cross the border of a tile that they lie on
    // A path that ends at x = 10 coming from x = 5 now ends at 10.33.
    points.front() += Normalize(points.front() - points[1]) * overshoot;
    points.back() += Normalize(points.back() - points[points.size() - 2]) * overshoot;
    co_return points;
}

// The way on foot between a place beside the road and the road.
void BuildOffRoadPath(Vector3 from, Vector3 to, std::vector<Vector3>& buffer) {
    std::vector<Vector3> corners;
    if (IsOnRoad(from)) return;
    if (FindOffRoadPath(from, to, corners) == PathStatus::Invalid) corners = {from, to};
    if (corners.size() > 1) ChaikinPathSmoothing::Run(corners, 2, 0.25f, buffer);
}

} // namespace

void RoadNavigationService::AddScene(Scene scene) {
    for (RoadNavigationElement* element : scene.Components<RoadNavigationElement>(Inactive::Skip))
        _navigationElements.emplace_back(element);
}

// Lays the curves of the crossed tiles end to end, in the order in which the path first meets them. Empties `intersections`.
static void BuildRoadPath(std::vector<RoadNavigationElementIntersection>& intersections, std::vector<Vector3>& buffer) {
    using Intersection = RoadNavigationElementIntersection;
    // Sorting gives each tile its records in path order, which AddPoints relies on to tell the
    // entry from the exit.
    std::ranges::sort(intersections, {}, &Intersection::PathSegmentPlace);
    RoadNavigationService::ResolveDifferentElementOverlaps(intersections);
    while (!intersections.empty()) {
        const RoadNavigationElement* element = intersections.front().Element;
        auto isOwn = [element](const Intersection& intersection) { return intersection.Element == element; };
        std::vector<Intersection> own;
        std::ranges::copy_if(intersections, std::back_inserter(own), isOwn);
        // All records of the tile go at once, so a tile that the path visits twice is laid a
        // single time, from its first record to its last.
        std::erase_if(intersections, isOwn);
        element->AddPoints(own, buffer);
    }
    RoadNavigationService::MergeClosePoints(buffer);
}

Routine RoadNavigationService::BuildPath(Vector3 from, Vector3 to, Ref<RoadNavigationPathBuildResult> result) {
    std::vector<Vector3> navMeshRoadPoints = co_await BuildRoadNavMeshPath(from, to);
    co_await NextFrame();

    std::vector<RoadNavigationElementIntersection> intersections;
    bool hasWaited = false;
    for (size_t i = 0; i < _navigationElements.size(); ++i) { // by index: a part may load during the wait
        _navigationElements[i]->FindPathIntersections(navMeshRoadPoints, intersections);
        if (i > _navigationElements.size() / 2 && !std::exchange(hasWaited, true)) co_await NextFrame();
    }

    auto &start = result->StartOffRoadPoints, &road = result->RoadPoints, &end = result->EndOffRoadPoints;
    for (auto* part : {&start, &road, &end}) part->clear();
    BuildRoadPath(intersections, road);
    if (road.empty()) {
        // Without any road points the whole route is a straight line, kept in the start part.
        start.assign({from, to});
        co_return;
    }
    BuildOffRoadPath(from, road.front(), start);
    BuildOffRoadPath(to, road.back(), end);
    // Built from the target to the road, so it is turned round to lead on from the road.
    std::ranges::reverse(end);
}

void RoadNavigationService::ResolveDifferentElementOverlaps(std::vector<RoadNavigationElementIntersection>& intersections) {
    // Say tile A is left at 1.25, after tile B was entered at 1.2. A's exit takes over the place
    // of B's entry and moves in front of it, so the order becomes A, A, B, B and each tile's
    // records stay together.
    for (auto at = intersections.begin(); intersections.end() - at > 1; ++at) {
        auto kept = at + 1;
        if (kept->Element == at->Element) continue;
        auto moved = std::ranges::find(kept + 1, intersections.end(), at->Element, &RoadNavigationElementIntersection::Element);
        if (moved == intersections.end()) continue;
        // Moved that far, the point no longer lies on the tile's side, so that side must not pick
        // the curve any more.
        if (Distance(moved->Position, kept->Position) > MergeDistance) moved->Side.reset();
        moved->Position = kept->Position;
        moved->PathSegmentPlace = kept->PathSegmentPlace;
        std::rotate(kept, moved, moved + 1);
    }
}

void RoadNavigationService::MergeClosePoints(std::vector<Vector3>& buffer) {
    // Going from the back keeps the indices still to come valid. At x = 0, 5, 5.05 and 9 the third
    // point goes. The first two points stay in any case, so a line does not shrink to a single
    // point.
    for (ptrdiff_t i = std::ssize(buffer) - 1; i >= 2; --i)
        if (Flat(buffer[i] - buffer[i - 1]).Length() <= MergeDistance) buffer.erase(buffer.begin() + i);
}

} // namespace Vantor
