#pragma once

#include "cameras/buildings/CharacterEnteredBuildingTracker.h"

namespace Vantor {

// Opens the house up that the player goes into, and closes it behind him.
class BuildingVisibilityUpdater final : public Owner {
public:
    explicit BuildingVisibilityUpdater(const CharacterEnteredBuildingTracker& tracker) : _enteredBuildingTracker(tracker) {}

    void Update(); // once a frame, after the tracker

private:
    const CharacterEnteredBuildingTracker& _enteredBuildingTracker;
    Ref<Building> _buildingUncovered;
};

} // namespace Vantor
