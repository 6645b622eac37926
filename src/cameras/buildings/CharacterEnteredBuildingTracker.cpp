#include "cameras/buildings/CharacterEnteredBuildingTracker.h"

#include "cameras/buildings/BuildingService.h"
#include "units/character/Character.h"

namespace Vantor {

void CharacterEnteredBuildingTracker::Update() {
    const auto& buildings = Services::Get<BuildingService>().Buildings();
    Vector3 position = _character.Position();
    auto found = std::ranges::find_if(buildings, [&](const Ref<Building>& building) { return building->Contains(position); });
    _enteredBuilding = found == buildings.end() ? nullptr : found->Get();
}

} // namespace Vantor
