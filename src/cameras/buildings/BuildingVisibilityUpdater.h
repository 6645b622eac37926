#pragma once

#include "cameras/buildings/CharacterEnteredBuildingTracker.h"

namespace Vantor {

// Uncovers the building that the player enters, and covers it again when the player leaves.
class BuildingVisibilityUpdater final : public Owner {
public:
    explicit BuildingVisibilityUpdater(const CharacterEnteredBuildingTracker& tracker) : _enteredBuildingTracker(tracker) {}

    void Update(); // once a frame, after the tracker

private:
    const CharacterEnteredBuildingTracker& _enteredBuildingTracker;
    Ref<Building> _buildingUncovered;
};

} // namespace Vantor
