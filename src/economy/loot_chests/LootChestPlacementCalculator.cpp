/*
 * Looks for a free spot around a wanted point and creates the chest there. SpawnChest measures the
 * prefab, so the spot is known before the chest exists.
 */
#include "economy/loot_chests/LootChestPlacementCalculator.h"

#include "core/geometry/DDraw.h"
#include "core/utility/GameplayUtility.h"
#include "core/utility/LayerMasks.h"
#include "economy/loot_chests/LootChestsConfig.h"
#include "units/character/Player.h"

namespace Vantor {

// Looks down first, then up, which also finds the ground for a point below it. With no ground
// within reach either way, the point comes back unchanged.
Vector3 LootChestPlacementCalculator::PlacePointOnGround(Vector3 worldPoint) {
    constexpr float reach = 1000; // m
    for (Vector3 direction : {-WorldUp, WorldUp})
        if (std::optional<Hit> hit = DDraw::Raycast(worldPoint, direction, reach, LayerMasks::Ground)) return hit->Point;
    return worldPoint;
}

Pose LootChestPlacementCalculator::Calculate(
    Vector3 worldPoint, Vector3 hintLookDirection, Vector3 playerPosition, const LootChestView& chestViewPrefab) {
    constexpr int directions = 5;
    constexpr float lift = 0.3f; // m
    constexpr LayerMask blocking = LayerMasks::Walls | LayerMasks::Bushes | LayerMasks::Cars;
    Shape box = Shape::Box(chestViewPrefab.CalculateLocalBounds().HalfSize);
    float yaw = Yaw(hintLookDirection);
    Quaternion rotation = AngleAxis(yaw, WorldUp); // upright, also when the hint points up at the camera
    // Tries five directions 72 degrees apart, beginning with the hint, and walks each one out to 2
    // m before turning. The first clear spot wins, not the nearest: 2 m along the hint beats 0.5 m
    // to the side.
    for (int i = 0; i < directions; ++i) {
        Quaternion turn = AngleAxis(yaw + 360.f / directions * i, WorldUp);
        for (float distance : {0.f, 0.5f, 1.f, 1.5f, 2.f}) {
            // The tests use the lifted centre, while the returned pose keeps the ground point.
            Vector3 ground = PlacePointOnGround(worldPoint + turn * Vector3(0, 0, distance)), center = ground + WorldUp * lift;
            if (!Physics::Touches(box, {center, rotation}, blocking, Triggers::Skip) && !HasObstacleOrCar(playerPosition, center))
                return {ground, rotation};
        }
    }
    // The point is returned as given, without being put on the ground.
    return {worldPoint, rotation};
}

LootChestView& LootChestPlacementCalculator::SpawnChest(std::string_view chestId, Vector3 worldPoint, Vector3 hintLookDirection) {
    const LootChestView& prefab = Content::Only<LootChestAssets>().GetChestViewPrefab(chestId);
    Vector3 player = Services::Get<Player>().Position();
    return LootChestViewFactory::Create(prefab, Calculate(worldPoint, hintLookDirection, player, prefab));
}

} // namespace Vantor
