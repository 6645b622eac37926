/*
 * Collects the areas of each added scene, finds the first active one that holds a point, and picks
 * a camera direction from the side of entry.
 */
#include "cameras/scripted/DirectionAreaService.h"

#include "core/geometry/VectorExtensions.h"
#include "world/streaming/SceneRootsProvider.h"

namespace Vantor {

void DirectionAreaService::AddScene(Scene scene) {
    for (DirectionArea* area : FindAllPlaced<DirectionArea>(scene)) _areas.push_back(area);
}

DirectionArea* DirectionAreaService::TryGetEnteredArea(Vector3 point) const {
    auto found = std::ranges::find_if(_areas, [&](const Ref<DirectionArea>& area) { return area->Active && area->Contains(point); });
    return found == _areas.end() ? nullptr : found->Get();
}

Vector2 DirectionAreaService::CalculateDirectionXZ(const DirectionArea& area, Vector3 point) {
    Vector2 way = ToXZ(area.GetObject().Position() - point), size = area.GetWorldSize();
    // Dividing by the size makes the two axes comparable: in an area of 10 by 40, a way of (4, 8)
    // becomes (0.4, 0.2), so the entry is along x.
    way = {way.x / size.x, way.y / size.y};
    bool isAlongX = std::abs(way.x) > std::abs(way.y);
    Vector2 entry = isAlongX ? Vector2(way.x > 0 ? 1 : -1, 0) : Vector2(0, way.y > 0 ? 1 : -1);
    float angle = Angle(ToXZ(entry, 0), ToXZ(area.GetDirectionXZ(), 0));
    // At 90 degrees the area's own direction is used, at 0 or 180 the entry.
    return angle > 45 && angle <= 135 ? area.GetDirectionXZ() : entry;
}

} // namespace Vantor
