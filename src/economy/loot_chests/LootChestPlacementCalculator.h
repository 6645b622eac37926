#pragma once

#include "world/props/LootChestView.h"

namespace Vantor {

// Finds a place for a dropped chest: on the ground, clear of walls, bushes and cars, and in the player's sight.
struct LootChestPlacementCalculator {
    // Falls back to `worldPoint` if there is no such place within 2 m.
    static Pose Calculate(Vector3 worldPoint, Vector3 hintLookDirection, Vector3 playerPosition, const LootChestView& chestViewPrefab);
    static Vector3 PlacePointOnGround(Vector3 worldPoint);

    static LootChestView& SpawnChest(std::string_view chestId, Vector3 worldPoint, Vector3 hintLookDirection); // where Calculate says
};

} // namespace Vantor
