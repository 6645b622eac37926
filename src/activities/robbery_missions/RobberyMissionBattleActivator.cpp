/*
 * Chooses a layout for each battle area of a robbery mission and runs the battles side by side.
 * The constructor settles the choice, RunBattleAreas starts each activity with a routine of its
 * own, and that routine ends its battle when the fight is over. A battle has a Core only while it
 * runs, and the other methods use this to tell a live battle from an ended one.
 */
#include "activities/robbery_missions/RobberyMissionBattleActivator.h"

#include "bandits/battle_areas/BattleAreaActivity.h"
#include "bandits/battle_areas/BattleAreaActivityDataService.h"
#include "bandits/battle_areas/BattleAreaActivityService.h"
#include "bandits/battle_areas/BattleAreaService.h"
#include "bandits/spawning/BanditsNpcService.h"
#include "core/random/RandomExtensions.h"
#include "quests/line/AutoLevelProvider.h"

namespace Vantor {

RobberyMissionBattleActivator::RobberyMissionBattleActivator(
    const RobberyMissionsConfig::Layout& layout, std::span<const Ref<BattleAreaActivity>> battleAreas) {
    for (const auto& [id, names] : layout.BattleAreaLayouts) {
        const auto* activity = FindBy(battleAreas, id, [](const Ref<BattleAreaActivity>& area) { return area->GetId(); });
        // An id without a matching area gets no battle, so IsBattleAreaCompleted stays false for
        // it.
        if (!activity) continue;
        // Picked once here, so running the areas again uses the same layout.
        const std::string& name = Next(GameRandom(), names);
        _battles.push_back(
            {id, Services::Get<BattleAreaActivityDataService>().GetActivityHandle(id), (*activity)->GetLayoutIndexById(name)});
    }
}

void RobberyMissionBattleActivator::RunBattleAreas() {
    auto& data = Services::Get<BattleAreaActivityDataService>();
    int level = Services::Get<AutoLevelProvider>().GetBanditLoopedQuestLineLevel();
    for (Battle& battle : _battles) {
        Services::Get<BattleAreaService>().SetActive(NavigationType::Enemy, data.GetAreaHandle(battle.Activity), true);
        Services::Get<BattleAreaActivityService>().Start(NavigationType::Enemy, battle.Activity, battle.LayoutIndex, level);
        Services::Get<BanditsNpcService>().SetActivityCullingEnabled(battle.Activity, false); // else they vanish when the player steps out
        battle.Core =
            Make<KillBanditGroupsCore>(battle.Activity, data.GetAllGroupHandles(battle.Activity), KillBanditGroupsCore::Settings{});
        battle.IsCompleted = false;
        // Started last, because the routine uses the Core straight away.
        StartRoutine(RunKillLayoutRoutine(battle.Id));
    }
}

Routine RobberyMissionBattleActivator::RunKillLayoutRoutine(std::string id) {
    // This pointer is held across the waits, so _battles must not grow or shrink while routines
    // run.
    Battle* battle = FindBy(_battles, id, &Battle::Id);
    co_await battle->Core->FightRoutine();
    co_await battle->Core->CompleteRoutine();
    // Set only after a fight that ran to its end; a battle cut short by StopAllActivities stays
    // uncompleted.
    battle->IsCompleted = true;
    EndBattle(*battle);
}

// Stopping the activity also switches its area off and removes the living bandits.
void RobberyMissionBattleActivator::EndBattle(Battle& battle) {
    battle.Core->Stop();
    battle.Core = {};
    Services::Get<BattleAreaActivityService>().Stop(NavigationType::Enemy, battle.Activity);
}

bool RobberyMissionBattleActivator::IsBattleAreaCompleted(std::string_view battleAreaId) const {
    const Battle* battle = FindBy(_battles, battleAreaId, &Battle::Id);
    return battle && battle->IsCompleted;
}

void RobberyMissionBattleActivator::SetFarNavigationEnabled(std::string_view battleAreaId, const NavigationLayer& layer, bool isActive) {
    Battle* battle = FindBy(_battles, battleAreaId, &Battle::Id);
    // An ended battle has no Core left to show on the map, so the call does nothing.
    if (!battle || !battle->Core) return;
    battle->Core->SetNavigationLayer(layer, NavigationType::QuestLine);
    battle->Core->SetFarNavigationEnabled(isActive);
}

void RobberyMissionBattleActivator::StopAllActivities() {
    // The routines go first, or one could resume on a Core that EndBattle has already released.
    StopRoutines();
    for (Battle& battle : _battles)
        if (battle.Core) EndBattle(battle);
}

} // namespace Vantor
