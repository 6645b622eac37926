#include "bandits/battle_areas/BattleAreaActivityService.h"

#include "app/flow/LevelFlows.h"
#include "app/scenes/AppScenes.h"
#include "bandits/battle_areas/BattleAreaActivityDataService.h"
#include "bandits/battle_areas/BattleAreaService.h"
#include "bandits/behaviour/perks/NpcModifierConfigProvider.h"
#include "bandits/spawning/BanditSpawnRequestProvider.h"
#include "bandits/spawning/BanditsNpcService.h"
#include "core/persistence/StateServices.h"

#include <algorithm>

namespace Vantor {

// The fights of dungeons and islands start anew at every visit.
static bool AreVictoriesKept() { return !IsInDungeon() && !AppScenes::IsIslandScene(SavedGame().CityLoadState.ActiveCityIndex); }

void BattleAreaActivityService::Start(
    NavigationType navigationType, BattleAreaActivityHandle activityHandle, int layoutIndex, int banditLevel) {
    NpcModifierConfigList perks = Services::Get<NpcModifierConfigProvider>().YieldRandom(activityHandle, layoutIndex, banditLevel);
    Start(navigationType, activityHandle, layoutIndex, banditLevel, perks);
}

void BattleAreaActivityService::Start(NavigationType navigationType, BattleAreaActivityHandle activityHandle, int layoutIndex,
    int banditLevel, const NpcModifierConfigList& modifierConfigs) {
    _battleAreaService->SetActive(navigationType, _activityDataService->GetAreaHandle(activityHandle), true);
    if (IsWon(activityHandle)) return;
    Services::Get<BanditSpawnRequestProvider>().Add(activityHandle, layoutIndex, banditLevel, modifierConfigs);
}

bool BattleAreaActivityService::NoteVictory(BattleAreaActivityHandle activityHandle) {
    if (IsWon(activityHandle)) return false;
    SetVictory(activityHandle, Won);
    return true;
}

bool BattleAreaActivityService::IsWon(BattleAreaActivityHandle activityHandle) const { return GetVictory(activityHandle) >= Won; }

void BattleAreaActivityService::NoteOpenedChest(BattleAreaActivityHandle activityHandle) {
    if (IsWon(activityHandle)) SetVictory(activityHandle, ChestOpened); // a late player may open it when the fight is over
}

bool BattleAreaActivityService::IsChestOpened(BattleAreaActivityHandle activityHandle) const {
    return GetVictory(activityHandle) >= ChestOpened;
}

BattleAreaActivityService::Victory BattleAreaActivityService::GetVictory(BattleAreaActivityHandle activityHandle) const {
    return AreVictoriesKept() ? Victory(SavedGame().CollectablesState.GetPointCollectionCount(VictoryId(activityHandle))) : None;
}

void BattleAreaActivityService::SetVictory(BattleAreaActivityHandle activityHandle, Victory victory) {
    if (AreVictoriesKept()) SavedGame().CollectablesState.PointCollectionCount[VictoryId(activityHandle)] = victory;
}

void BattleAreaActivityService::ForgetVictory(BattleAreaActivityHandle activityHandle) {
    if (AreVictoriesKept()) SavedGame().CollectablesState.PointCollectionCount.Remove(VictoryId(activityHandle));
}

static constexpr std::string_view VictoryPrefix = "won_";

std::string BattleAreaActivityService::VictoryId(BattleAreaActivityHandle activityHandle) const {
    return std::string(VictoryPrefix) + _activityDataService->GetActivityId(activityHandle);
}

int BattleAreaActivityService::CountVictories(const GameState& game) {
    return int(std::ranges::count_if(
        game.CollectablesState.PointCollectionCount, [](const auto& entry) { return entry.Key.starts_with(VictoryPrefix); }));
}

void BattleAreaActivityService::Stop(NavigationType navigationType, BattleAreaActivityHandle activityHandle) {
    _battleAreaService->SetActive(navigationType, _activityDataService->GetAreaHandle(activityHandle), false);
    Services::Get<BanditSpawnRequestProvider>().Clear(activityHandle);
    Services::Get<BanditsNpcService>().DestroyAliveBandits(activityHandle);
    ForgetVictory(activityHandle);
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
