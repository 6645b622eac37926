#pragma once

#include "bandits/battle_areas/BattleAreaActivity.h"
#include "bandits/battle_areas/BattleAreaActivityDataService.h"
#include "world/streaming/SceneReceivers.h"

#include <string>
#include <vector>

namespace Vantor {

// Joins the handles of the battle areas to the components of the loaded parts. An activity that lies in no district is left out.
class SceneBattleAreaActivities final : public Owner, public IService, public ISceneReceiver {
public:
    void AddScene(Scene scene) override;

    void GetAll(std::vector<BattleAreaActivity*>& buffer) const; // district by district; not used in this city
    BattleAreaActivity& GetById(std::string_view id) const; // throws InvalidOperation if it is not loaded; not used in this city
    BattleAreaActivity* GetByBattleArea(const BattleArea& battleArea) const;

    bool HasBattleAreaActivity(const BattleArea& battleArea) const { return GetByBattleArea(battleArea); }

    BattleAreaActivityHandle GetActivityHandle(const BattleArea& battleArea) const { return _activityHandlesByArea.Get(battleArea); }

    BattleAreaHandle GetAreaHandle(const BattleArea& battleArea) const {
        return _activityDataService->GetAreaHandle(GetActivityHandle(battleArea));
    }

    BattleAreaActivity* FindByActivityHandle(BattleAreaActivityHandle handle) const { return _activities.ValueOr(handle).Get(); }

    std::optional<BattleAreaHandle> FindAreaByActivityHandle(BattleAreaActivityHandle handle) const; // not used in this city

    GangType GetGangType(const BanditSpawnPoint& point) const { return _activitiesByBanditSpawnPoint.Get(point)->GangType(); }

    BanditSpawnPoint* TryGetBanditSpawnPoint(BanditSpawnPointHandle pointHandle) const {
        return _banditSpawnPoints.ValueOr(pointHandle).Get();
    }

    BanditSpawnGroupHandle GetGroupHandle(const BanditSpawnGroup& group) const { return _banditSpawnGroupHandles.Get(group); }

    static Vector3 CalculateAreaCenter(const BattleAreaActivity& areaActivity); // NaN without groups

private:
    void Index(BattleAreaActivity& activity);

    Uses<BattleAreaActivityDataService> _activityDataService;
    OrderedMap<std::string, std::vector<Ref<BattleAreaActivity>>> _districtActivities;
    OrderedMap<BattleAreaActivityHandle, Ref<BattleAreaActivity>> _activities;
    OrderedMap<Ref<BattleArea>, BattleAreaActivityHandle> _activityHandlesByArea;
    OrderedMap<Ref<BanditSpawnPoint>, Ref<BattleAreaActivity>> _activitiesByBanditSpawnPoint;
    OrderedMap<BanditSpawnPointHandle, Ref<BanditSpawnPoint>> _banditSpawnPoints;
    OrderedMap<Ref<BanditSpawnGroup>, BanditSpawnGroupHandle> _banditSpawnGroupHandles;
};

} // namespace Vantor
