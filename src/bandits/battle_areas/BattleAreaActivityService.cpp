#include "bandits/battle_areas/BattleAreaActivityService.h"

#include "app/flow/LevelFlows.h"
#include "app/scenes/AppScenes.h"
#include "app/scenes/CityLoadService.h"
#include "bandits/battle_areas/BattleAreaActivityDataService.h"
#include "bandits/battle_areas/BattleAreaService.h"
#include "bandits/behaviour/perks/NpcModifierConfigProvider.h"
#include "bandits/spawning/BanditSpawnRequestProvider.h"
#include "bandits/spawning/BanditsNpcService.h"

namespace Vantor {

// Null in dungeons and on islands, whose fights start anew at every visit.
static OrderedSet<std::string>* WonFights() {
    auto* cities = Services::TryGet<IExitFlow>() ? Services::TryGet<CityLoadService>() : nullptr;
    return cities && !AppScenes::IsIslandScene(SavedGame().CityLoadState.ActiveCityIndex) ? &cities->Memory().WonFights : nullptr;
}

void BattleAreaActivityService::Start(
    NavigationType navigationType, BattleAreaActivityHandle activityHandle, int layoutIndex, int banditLevel) {
    NpcModifierConfigList perks = Services::Get<NpcModifierConfigProvider>().YieldRandom(activityHandle, layoutIndex, banditLevel);
    Start(navigationType, activityHandle, layoutIndex, banditLevel, perks);
}

void BattleAreaActivityService::Start(NavigationType navigationType, BattleAreaActivityHandle activityHandle, int layoutIndex,
    int banditLevel, const NpcModifierConfigList& modifierConfigs) {
    _battleAreaService->SetActive(navigationType, _activityDataService->GetAreaHandle(activityHandle), true);
    auto* won = WonFights();
    if (won && won->Contains(_activityDataService->GetActivityId(activityHandle))) return;
    Services::Get<BanditSpawnRequestProvider>().Add(activityHandle, layoutIndex, banditLevel, modifierConfigs);
}

bool BattleAreaActivityService::NoteVictory(BattleAreaActivityHandle activityHandle) {
    auto* won = WonFights();
    return !won || won->Add(_activityDataService->GetActivityId(activityHandle));
}

void BattleAreaActivityService::Stop(NavigationType navigationType, BattleAreaActivityHandle activityHandle) {
    _battleAreaService->SetActive(navigationType, _activityDataService->GetAreaHandle(activityHandle), false);
    Services::Get<BanditSpawnRequestProvider>().Clear(activityHandle);
    Services::Get<BanditsNpcService>().DestroyAliveBandits(activityHandle);
    if (auto* won = WonFights()) won->Remove(_activityDataService->GetActivityId(activityHandle));
}

void BattleAreaActivityService::Block(BattleAreaActivityHandle activityHandle, bool isActive) {
    _battleAreaService->SetWallsActive(_activityDataService->GetAreaHandle(activityHandle), isActive);
}

LootChestView* BattleAreaActivityService::GetLootChestView(BattleAreaActivityHandle activityHandle) const {
    return _battleAreaService->GetLootChestView(_activityDataService->GetAreaHandle(activityHandle));
}

void BattleAreaActivityService::ShowLootChest(BattleAreaActivityHandle activityHandle) {
    _battleAreaService->ShowLootChest(_activityDataService->GetAreaHandle(activityHandle));
}

} // namespace Vantor
