/*
 * Collects the placed buildings of each added scene and answers which of them surrounds a point.
 */
#include "cameras/buildings/BuildingService.h"

#include "world/streaming/SceneRootsProvider.h"

namespace Vantor {

void BuildingService::AddScene(Scene scene) {
    for (Building* building : FindAllPlaced<Building>(scene)) {
        // A building without an id can still be found by position, but not by id. A duplicate id
        // throws here, before the building is initialized or listed.
        if (!building->Id().empty()) _buildingsById.Add(building->Id(), building);
        building->Init();
        _buildings.push_back(building);
    }
}

bool BuildingService::IsPointInsideBuilding(Vector3 worldPoint) const {
    const Building* building = FindBuildingAround(worldPoint);
    return building && worldPoint.y < building->Visibility().RoofHeight();
}

Building* BuildingService::FindBuildingAround(Vector3 worldPoint) const {
    // Where buildings overlap, the one registered first wins.
    auto found = std::ranges::find_if(_buildings, [&](const Ref<Building>& building) { return building->Contains(worldPoint); });
    return found == _buildings.end() ? nullptr : found->Get();
}

} // namespace Vantor
