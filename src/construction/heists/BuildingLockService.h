#pragma once

#include "construction/heists/BuildingEntrancesVisual.h"
#include "core/services/Hooks.h"
#include "core/services/Services.h"
#include "platform/content/Content.h"
#include "units/character/PlayerHooks.h"
#include "world/streaming/SceneReceivers.h"

#include <string>
#include <vector>

namespace Vantor {

class BuildingObjectsService;
class Player;
class PlayerService;

struct BuildingLockServiceConfig {
    float LockTimeSec = 60; // from the closing of a heist building until its loot is back
    float UnlockDoorTime = 5; // seconds
    float DistanceToShowEnter = 30; // m
    float DistanceToHideEnter = 10; // m; nearer than this only the zone on the floor shows
};

// Decides which doors can be passed. Some buildings stay shut until a quest unlocks them. Heist buildings cycle through these states:
// locked, hacked open, entered, closed until their loot respawns, locked again. Nothing is saved.
class BuildingLockService final : public Owner, public IService, public IUpdate, public ISceneReceiver, public IPlayerCreated {
public:
    void OnPlayerCreated(Player& player) override;

    // Buildings that a quest opens
    void Lock(Building& building);
    void Unlock(const std::string& id); // works before its level part has loaded
    void SetEntranceBlocked(const Building& building, bool isBlocked);

    // Hacking. These throw KeyNotFound for an entrance of no heist building.
    float UnlockDoorTime() const { return _config.UnlockDoorTime; }

    void GetAvailableToUnlockEntrances(std::vector<DoorEntrance*>& buffer) const;

    bool CanUnlock(const DoorEntrance& entrance) const { return !IsBuildingRespawningObjects(BuildingOf(entrance)); }

    bool IsPointInsideEnterArea(const DoorEntrance& entrance, Vector3 point) const;

    void HideEntranceArea(const DoorEntrance& entrance) { _visual->AddUnlockedBuilding(BuildingOf(entrance)); }

    void UnlockBuildingByEntrance(const DoorEntrance& entrance);

    // Heists
    void AddBuildingToHeist(Building& building);
    void EnterInBuilding(Building& building);
    void ExitFromBuilding(Building* building);
    void CloseAllBuildings();

    bool IsInsideBuilding() const { return bool(_buildingWithPlayer); }

    Building* BuildingWithPlayer() const { return _buildingWithPlayer.Get(); }

    bool IsBuildingRespawningObjects(const Building& building) const { return _buildingsOnRespawn.Contains(building); }

    void GetAllUnlockedBuildings(std::vector<Building*>& buffer) const;
    void GetAllBuildingsOnRespawn(std::vector<Building*>& buffer) const; // not used in this city

    void AddScene(Scene scene) override;
    void OnUpdate() override;

private:
    Building& BuildingOf(const DoorEntrance& entrance) const { return *_entrancesOfBuilding.Get(entrance); }

    void Close(Building& building);
    void FollowPlayer();
    void UpdateTimers(float now);

    const BuildingLockServiceConfig& _config = Content::Only<BuildingLockServiceConfig>();
    Uses<BuildingObjectsService> _buildingObjectsService;
    Uses<PlayerService> _playerService;
    OrderedSet<Ref<Building>> _lockedBuildings; // until a quest opens them
    OrderedSet<std::string> _unlockedIds;
    OrderedSet<Ref<Building>> _activeBuildings, _unlockedBuildings; // all heist buildings; those hacked open
    OrderedMap<Ref<Building>, float> _buildingsOnRespawn; // the game time at which each respawns
    OrderedMap<Ref<DoorEntrance>, Ref<Building>> _entrancesOfBuilding;
    Ref<Building> _buildingWithPlayer;
    std::optional<BuildingEntrancesVisual> _visual; // once the player exists
};

} // namespace Vantor
