/*
 * Collects a building's doors and areas once, then tests positions against its inside areas.
 */
#include "cameras/buildings/Building.h"

namespace Vantor {

void Building::Init() {
    _buildingVisibility = GetObject().Get<BuildingVisibility>();
    _buildingVisibility->Init();
    // Parts that are switched off are collected too, as they may be switched on later.
    GetObject().FindAllDown(_buildingDoors, Inactive::Include);
    GetObject().FindAllDown(_areaWithOverhead, Inactive::Include);
    _inside->FindAllDown(_insideAreaCheckers, Inactive::Include);
    for (const auto& area : _areaWithOverhead) area->SetActive(false);
    if (_unlockAreaChecker) _unlockAreaChecker->SetActive(false);
}

bool Building::Contains(Vector3 position) const {
    // Without inside areas the answer is false.
    return std::ranges::any_of(_insideAreaCheckers, [&](const Ref<AreaChecker>& area) { return area->Contains(position); });
}

} // namespace Vantor
