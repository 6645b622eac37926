/*
 * Keeps the list of spawn points that should have a bandit and derives from it the shorter list of
 * those that can be served now. Adding, killing and enabling edit the pending requests or the sets
 * beside them and mark the result dirty. The next GetActive then rebuilds the active copies,
 * looking up each point in the scene, so several changes in one frame cost one rebuild. Asking
 * whether a point is still requested reads a separate set and needs no rebuild.
 */
#include "bandits/spawning/BanditSpawnRequestProvider.h"

#include "bandits/battle_areas/SceneBattleAreaActivities.h"
#include "bandits/spawning/BanditConfig.h"
#include "core/utility/CollectionExtensions.h"

namespace Vantor {

void BanditSpawnRequestProvider::Add(
    BattleAreaActivityHandle activityHandle, int layoutIndex, int banditLevel, const NpcModifierConfigList& modifierConfigs) {
    for (BanditSpawnPointHandle point : _activityDataService->GetPointHandles(activityHandle, layoutIndex))
        Add(point, nullptr, nullptr, banditLevel, modifierConfigs);
}

void BanditSpawnRequestProvider::Add(BanditSpawnPointHandle pointHandle, const BanditConfig* config, const Character* prefab,
    int banditLevel, const NpcModifierConfigList& modifierConfigs) {
    // The fields follow the order in BanditSpawnRequest, where the prefab comes before the config,
    // unlike in the parameters. The point stays null until CacheActive finds it.
    _pendingRequests.push_back({pointHandle, nullptr, banditLevel, modifierConfigs, std::nullopt, prefab, config});
    _requestedPoints.Add(pointHandle);
    SetDirty();
}

void BanditSpawnRequestProvider::Clear(BattleAreaActivityHandle activityHandle) {
    // Covers the points of all layouts, also those without a request. Bandits that already stand
    // there are not removed.
    for (BanditSpawnPointHandle point : _activityDataService->GetAllPointHandles(activityHandle)) TrackKill(point);
}

void BanditSpawnRequestProvider::TrackKill(BanditSpawnPointHandle spawnPointHandle) {
    // Drops every request for the point, so one kill also settles a point that was added twice.
    std::erase_if(_pendingRequests, [&](const BanditSpawnRequest& request) { return request.PointHandle == spawnPointHandle; });
    _requestedPoints.Remove(spawnPointHandle);
    SetDirty();
}

void BanditSpawnRequestProvider::SetSpawnPointEnabled(BanditSpawnPointHandle pointHandle, bool isEnabled) {
    SetContained(_disabledSpawnPointHandles, pointHandle, !isEnabled);
    SetDirty();
}

int BanditSpawnRequestProvider::CountRequested(std::span<const BanditSpawnPointHandle> pointHandles) const {
    return int(std::ranges::count_if(pointHandles, [&](BanditSpawnPointHandle point) { return IsRequestActive(point); }));
}

const std::vector<BanditSpawnRequest>& BanditSpawnRequestProvider::GetActive() {
    // The returned list is reused, so a later call after a change overwrites what an earlier
    // caller still holds.
    if (std::exchange(_isDirty, false)) CacheActive();
    return _activeRequests;
}

void BanditSpawnRequestProvider::CacheActive() {
    _activeRequests.clear();
    for (const BanditSpawnRequest& pending : _pendingRequests) {
        BanditSpawnPoint* point = _sceneBattleAreaActivities->TryGetBanditSpawnPoint(pending.PointHandle);
        if (!point || _disabledSpawnPointHandles.Contains(pending.PointHandle)) continue;
        BanditSpawnRequest& request = _activeRequests.emplace_back(pending);
        request.Point = point;
        // Only the active copy loses its modifiers; the pending request keeps them.
        if (!point->BanditConfig().CanHaveModifiers) request.ModifierConfigs.clear();
        if (const Vector3* position = _spawnPositionOverrides.Find(pending.PointHandle)) request.SpawnPositionOverride = *position;
    }
}

// Looks at neither the requests nor the disabled points, so it also answers for a layout that was
// never requested.
BanditSpawnPoint* BanditSpawnRequestProvider::GetFirst(BattleAreaActivityHandle activityHandle, int layoutIndex) const {
    for (BanditSpawnPointHandle handle : _activityDataService->GetPointHandles(activityHandle, layoutIndex))
        if (BanditSpawnPoint* point = _sceneBattleAreaActivities->TryGetBanditSpawnPoint(handle)) return point;
    return nullptr;
}

} // namespace Vantor
