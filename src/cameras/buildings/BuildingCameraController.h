#pragma once

#include "cameras/buildings/CharacterEnteredBuildingTracker.h"

namespace Vantor {

// Fixes the camera's direction towards the back wall while the player is in a building.
class BuildingCameraController final : public Owner {
public:
    BuildingCameraController(const CharacterEnteredBuildingTracker& tracker, const Object& followed)
        : _enteredBuildingTracker(tracker), _followed(followed) {}

    void Update(); // once a frame, after the tracker

    bool IsInsideBuilding() const { return static_cast<bool>(_trackedBuilding); }

private:
    const CharacterEnteredBuildingTracker& _enteredBuildingTracker;
    const Object& _followed;
    Ref<Building> _trackedBuilding;
};

} // namespace Vantor
