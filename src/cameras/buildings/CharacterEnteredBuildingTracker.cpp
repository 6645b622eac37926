/*
 * Looks up the surrounding building anew in each update; a null result outdoors clears the
 * reference.
 */
#include "cameras/buildings/CharacterEnteredBuildingTracker.h"

#include "cameras/buildings/BuildingService.h"
#include "units/character/Character.h"

namespace Vantor {

void CharacterEnteredBuildingTracker::Update() {
    _enteredBuilding = Services::Get<BuildingService>().FindBuildingAround(_character.Position());
}

} // namespace Vantor
