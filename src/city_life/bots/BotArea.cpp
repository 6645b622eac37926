/*
 * Maps random points and containment tests through an area object's local space, and sorts the
 * active areas by kind for quick lookup.
 */
#include "city_life/bots/BotArea.h"

#include "core/random/RandomExtensions.h"
#include "platform/scene/Scenes.h"

#include <algorithm>

namespace Vantor {

// EvaluatePoint takes 0.5 off each axis: draws of 0.25 and 1 become local x -0.25 and z 0.5, with
// y at -0.5.
Vector3 BotArea::YieldRandomPoint(RandomSource& random) const {
    float u = NextFloat(random);
    return EvaluatePoint({u, 0, NextFloat(random)});
}

bool BotArea::Contains(Vector3 worldPoint) const {
    Vector3 local = GetObject().PointToLocal(worldPoint);
    return std::abs(local.x) <= 0.5f && std::abs(local.z) <= 0.5f;
}

BotAreaStorage::BotAreaStorage() {
    std::vector<BotArea*> areas;
    Scenes::FindAll(areas, Inactive::Skip);
    for (BotArea* area : areas) _areasByKind[size_t(area->Kind())].push_back(area);
}

bool BotAreaStorage::IsInAnyArea(Vector3 worldPoint, BotAreaKind areaKind) const {
    return std::ranges::any_of(GetAreas(areaKind), [&](const Ref<BotArea>& area) { return area->Contains(worldPoint); });
}

} // namespace Vantor
