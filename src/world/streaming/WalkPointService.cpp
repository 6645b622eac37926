/*
 * Groups the active walk points of each added scene by their parent, so that any child of that
 * parent can ask for the route. The order of adding is the order of the indexes.
 */
#include "world/streaming/WalkPointService.h"

#include <algorithm>

namespace Vantor {

void WalkPointService::AddScene(Scene scene) {
    for (WalkPoint* point : scene.Components<WalkPoint>(Inactive::Skip)) // in sibling order
        if (Object* route = point->GetObject().Parent()) _transformPoints[route].emplace_back(point);
}

// The span looks into the stored list, so do not keep it across an AddScene that may extend the
// same route.
std::span<const Ref<WalkPoint>> WalkPointService::GetPoints(const Object& sibling) const {
    const auto* points = sibling.Parent() ? _transformPoints.Find(*sibling.Parent()) : nullptr;
    return points ? std::span(*points) : std::span<const Ref<WalkPoint>>();
}

int WalkPointService::GetClosestPointIndex(const Object& sibling) const {
    std::span<const Ref<WalkPoint>> points = GetPoints(sibling);
    auto distance = [&](const Ref<WalkPoint>& point) { return Distance(point->Position(), sibling.Position()); };
    // Without points this is 0 too, which is then no valid index.
    return static_cast<int>(std::ranges::min_element(points, {}, distance) - points.begin());
}

std::span<const Ref<WalkPoint>> WalkPointService::GetPointsStatic(const Object& sibling) {
    const auto* service = Services::TryGet<WalkPointService>();
    return service ? service->GetPoints(sibling) : std::span<const Ref<WalkPoint>>();
}

} // namespace Vantor
