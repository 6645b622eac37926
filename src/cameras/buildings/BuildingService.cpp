#include "cameras/buildings/BuildingService.h"

namespace Vantor {

void BuildingService::AddScene(Scene scene) {
    for (Building* building : scene.Components<Building>(Inactive::Include)) {
        if (!building->Id().empty()) _buildingsById.Add(building->Id(), building);
        building->Init();
        _buildings.push_back(building);
    }
}

bool BuildingService::IsPointInsideBuilding(Vector3 worldPoint) const {
    return std::ranges::any_of(_buildings, [&](const Ref<Building>& building) { return building->Contains(worldPoint); });
}

} // namespace Vantor
