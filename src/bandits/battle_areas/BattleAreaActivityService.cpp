/*
 * Turns the start and stop of a fight into calls on the services that own its pieces. An
 * activity's handle is first mapped to its area, whose outlines and chest are switched, and then
 * the spawn requests are added or cleared. Stopping also destroys the bandits that are already
 * alive.
 */
#include "bandits/battle_areas/BattleAreaActivityService.h"

#include "bandits/battle_areas/BattleAreaActivityDataService.h"
#include "bandits/battle_areas/BattleAreaService.h"
#include "bandits/behaviour/perks/NpcModifierConfigProvider.h"
#include "bandits/spawning/BanditSpawnRequestProvider.h"
#include "bandits/spawning/BanditsNpcService.h"

namespace Vantor {

void BattleAreaActivityService::Start(
    NavigationType navigationType, BattleAreaActivityHandle activityHandle, int layoutIndex, int banditLevel) {
    // Drawn once here and handed on, so the whole fight gets the same list.
    NpcModifierConfigList perks = Services::Get<NpcModifierConfigProvider>().YieldRandom(activityHandle, layoutIndex, banditLevel);
    Start(navigationType, activityHandle, layoutIndex, banditLevel, perks);
}

void BattleAreaActivityService::Start(NavigationType navigationType, BattleAreaActivityHandle activityHandle, int layoutIndex,
    int banditLevel, const NpcModifierConfigList& modifierConfigs) {
    _battleAreaService->SetActive(navigationType, _activityDataService->GetAreaHandle(activityHandle), true);
    Services::Get<BanditSpawnRequestProvider>().Add(activityHandle, layoutIndex, banditLevel, modifierConfigs);
}

void BattleAreaActivityService::Stop(NavigationType navigationType, BattleAreaActivityHandle activityHandle) {
    // BattleAreaService remembers a set of navigation types for each area; stopping with another
    // type would leave the first one's outlines on.
    _battleAreaService->SetActive(navigationType, _activityDataService->GetAreaHandle(activityHandle), false);
    Services::Get<BanditSpawnRequestProvider>().Clear(activityHandle);
    Services::Get<BanditsNpcService>().DestroyAliveBandits(activityHandle);
}

void BattleAreaActivityService::Block(BattleAreaActivityHandle activityHandle, bool isActive) {
    // Has no effect while the area is not loaded, and is not made up for later.
    _battleAreaService->SetWallsActive(_activityDataService->GetAreaHandle(activityHandle), isActive);
}

LootChestView* BattleAreaActivityService::GetLootChestView(BattleAreaActivityHandle activityHandle) const {
    // Null while the area is not loaded or when it has no chest.
    return _battleAreaService->GetLootChestView(_activityDataService->GetAreaHandle(activityHandle));
}

} // namespace Vantor
