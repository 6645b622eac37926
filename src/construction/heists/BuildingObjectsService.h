#pragma once

#include "cameras/buildings/Building.h"
#include "construction/heists/BuildingObjects.h"
#include "core/services/Services.h"
#include "platform/base/Tables.h"
#include "platform/content/Content.h"
#include "world/streaming/SceneReceivers.h"

#include <span>
#include <vector>

namespace Vantor {

class NavigationPointerView;
class UIHandOverhead;

struct BuildingObjectsServiceConfig {
    int SpawnObjectsCount = 3; // in each building
    float PlayerCollectRange = 2.5f; // m, along the ground
};

// Lays out the objects that can be stolen in heist buildings, and pays for those that are picked up. Nothing is saved.
class BuildingObjectsService final : public Owner, public IService, public ISceneReceiver {
public:
    using Objects = std::span<const Ref<Object>>;

    void AddScene(Scene scene) override; // its heist buildings get their first layout

    void SetObjectsLayer(BuildingObjectLayerType type) { _objectLayerType = type; }

    void ResetAllBuildingsLayout();
    void SetRandomObjectLayer(Building& building, BuildingObjectLayerType type);
    void TryResetSpawnObjects(const Building& building);
    void SpawnObjects(Building& building);

    void GetNearObjects(const Building& building, const Object& player, std::vector<Ref<Object>>& buffer) const;
    float GetPickupDuration(Objects objects) const; // seconds

    float GetRotateAngle(const Object& object) const { return _standing.Get(object).Point->Config().AngleForAnimation; }

    void PickupObjects(Objects objects);

    void ShowBuildingHandOverheads(const Building& building);
    void HideBuildingHandOverheads(const Building& building);
    void ShowObjectHands(Objects objects);
    void HideObjectsHands(Objects objects);
    void SetBuildingObjectsPointed(Building& building, bool isPointed);

    bool DoesBuildingHaveSpawnedObjects(const Building& building) const { return !ObjectsIn(building).empty(); }

    int GetMaxProgress(const Building& building) const; // the heist goods that are still there
    std::vector<Ref<Object>> ObjectsIn(const Building& building) const;

private:
    using SpawnPoints = std::vector<Ref<BuildingObjectSpawnPoint>>;

    struct StandingObject {
        Ref<Building> House;
        Ref<BuildingObjectSpawnPoint> Point;
        Ref<UIHandOverhead> Hand;
        Ref<NavigationPointerView> Pointer{};
    };

    void ResetLayout(Building& building);
    void ResetAvailableSpawnPoints(Building& building, BuildingObjectLayerType type);
    SpawnPoints GetRandomPointsToSpawn(Building& building, size_t amount);
    void SetPointed(Object& object, bool isPointed);
    void Forget(Object& object);
    void PickupObject(Object& object);

    const BuildingObjectsServiceConfig& _config = Content::Only<BuildingObjectsServiceConfig>();
    OrderedMap<Ref<Object>, StandingObject> _standing;
    OrderedMap<Ref<Building>, SpawnPoints> _availableSpawnPoints; // a shuffled bag, emptied before a point is used again
    OrderedSet<Ref<Building>> _pointedBuildings;
    BuildingObjectLayerType _objectLayerType = BuildingObjectLayerType::Default;
};

} // namespace Vantor
