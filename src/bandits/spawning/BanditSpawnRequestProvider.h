#pragma once

#include "bandits/behaviour/perks/NpcModifierConfigs.h"
#include "bandits/spawning/BanditHandles.h"
#include "bandits/spawning/BanditSpawnPoint.h"
#include "core/services/Services.h"
#include "platform/base/Tables.h"

#include <optional>
#include <span>
#include <vector>

namespace Vantor {

class BattleAreaActivityDataService;
class SceneBattleAreaActivities;

// A bandit that could spawn now.
struct BanditSpawnRequest {
    BanditSpawnPointHandle PointHandle{};
    Ref<BanditSpawnPoint> Point;
    int Level = 0; // from 0
    NpcModifierConfigList ModifierConfigs;
    std::optional<Vector3> SpawnPositionOverride;
    const Character* PrefabMaybe = nullptr; // instead of the point's
    const BanditConfig* ConfigMaybe = nullptr;
};

// The list of spawn points that should have a bandit. A request lasts until its bandit is killed, so the list also shows which bandits
// remain. BanditsNpcService does the spawning.
class BanditSpawnRequestProvider final : public Owner, public IService {
public:
    void Add(BattleAreaActivityHandle activityHandle, int layoutIndex, int banditLevel, const NpcModifierConfigList& modifierConfigs);
    void Add(BanditSpawnPointHandle pointHandle, const BanditConfig* config, const Character* prefab, int banditLevel,
        const NpcModifierConfigList& modifierConfigs);
    void Clear(BattleAreaActivityHandle activityHandle);
    void TrackKill(BanditSpawnPointHandle spawnPointHandle);

    void SetSpawnPointEnabled(BanditSpawnPointHandle pointHandle, bool isEnabled); // a disabled point keeps its request

    // These two take effect when the active requests are next rebuilt.
    void OverrideSpawnPosition(BanditSpawnPointHandle pointHandle, Vector3 position) { _spawnPositionOverrides[pointHandle] = position; }

    void RemoveSpawnPositionOverride(BanditSpawnPointHandle pointHandle) { _spawnPositionOverrides.Remove(pointHandle); }

    bool IsRequestActive(BanditSpawnPointHandle pointHandle) const { return _requestedPoints.Contains(pointHandle); } // loaded or not

    int CountRequested(std::span<const BanditSpawnPointHandle> pointHandles) const; // how many of them are still to be beaten
    const std::vector<BanditSpawnRequest>& GetActive(); // of the points that are enabled and loaded

    void SetDirty() { _isDirty = true; }

    BanditSpawnPoint* GetFirst(BattleAreaActivityHandle activityHandle, int layoutIndex) const; // null: none of them is loaded

private:
    void CacheActive();

    Uses<BattleAreaActivityDataService> _activityDataService;
    Uses<SceneBattleAreaActivities> _sceneBattleAreaActivities;
    std::vector<BanditSpawnRequest> _pendingRequests, _activeRequests; // only the active ones know their point and position
    OrderedSet<BanditSpawnPointHandle> _requestedPoints, _disabledSpawnPointHandles;
    OrderedMap<BanditSpawnPointHandle, Vector3> _spawnPositionOverrides;
    bool _isDirty = true;
};

} // namespace Vantor
