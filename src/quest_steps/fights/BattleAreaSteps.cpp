/*
 * Implements the quest steps that play, start, stop, seal or wait for battle-area fights. The
 * steps hold little state: each reads an area id from its config and passes it to a service, and
 * the two complete-fight steps also own a core that runs the whole fight. Steps for one-time areas
 * only guide, watch or end a fight that BattleAreaFlowService runs, so stopping such a step does
 * not stop the fight. Progress goes back to the quest either through a status that is polled or
 * through the end of a routine.
 */
#include "quest_steps/fights/BattleAreaSteps.h"

#include "activities/battle_areas/BattleAreaFlowService.h"
#include "activities/robbery_missions/RobberyMissionsService.h"
#include "app/cinematics/TimelineCinematicService.h"
#include "bandits/battle_areas/BattleAreaActivityDataService.h"
#include "bandits/battle_areas/BattleAreaActivityService.h"
#include "bandits/spawning/BanditsNpcService.h"
#include "player/hub/PlayerService.h"
#include "quests/line/AutoLevelProvider.h"
#include "world/levels/LoadingViewService.h"

namespace Vantor {

static BattleAreaActivityHandle ActivityOf(const std::string& id) {
    return Services::Get<BattleAreaActivityDataService>().GetActivityHandle(id);
}

static BattleAreaFlowService& AreaFlow() { return Services::Get<BattleAreaFlowService>(); }

// Fights

template <class C>
static Own<CompleteBattleAreaCore> MakeFight(NavigationType type, const SegmentContext& context, const C& config, std::string chestId) {
    // Works for both fight configs, as it reads only the id, layout and level that they share. The
    // chest id comes separately because only the local quest's config supplies one; the main line
    // passes an empty one.
    auto fight = Make<CompleteBattleAreaCore>(type, context.Layer,
        OneTimeBattleAreaConfig{.Id = config.Id,
            .LayoutIndex = config.LayoutIndex,
            .BanditLevel = config.BanditLevel,
            .IsNavigationEnabled = true,
            .ChestId = std::move(chestId)});
    fight->SetModel(context.Model);
    return fight;
}

void CompleteBattleAreaActivity::Start() { Play(Run()); }

Routine CompleteBattleAreaActivity::Run() {
    _status = QuestStatus::Standby;
    // The core is made anew on each run, so a restarted step does not go on with the state of an
    // earlier fight.
    _core = MakeFight(NavigationType::QuestLine, _context, _config, {});
    co_await _core->Run(true);
    _status = QuestStatus::Completed;
}

void CompleteBattleAreaActivity::Stop() {
    // The routine goes first, because Run is suspended inside the core that is stopped and
    // released below. The check covers a stop that comes when no core exists.
    StopRoutines();
    if (_core) _core->Stop();
    _core = nullptr;
}

// The core has to exist before Start, Stop or GetStatus, since all three use it without a check.
// That is why it is made here and not in the routine, as the main line's step does.
void CompleteBattleAreaActivityLocalQuest::Init() { _core = MakeFight(NavigationType::LocalQuest, _context, _config, _config.ChestId); }

// Switches

void StartBattleAreaActivity::Act() {
    int level = Services::Get<AutoLevelProvider>().GetBanditLevel(_config);
    Services::Get<BattleAreaActivityService>().Start(NavigationType::QuestLine, ActivityOf(_config.Id), _config.LayoutIndex, level);
}

// Uses the same navigation type and handle as the step that starts the activity, so the two
// address the same fight.
void StopBattleAreaActivity::Act() { Services::Get<BattleAreaActivityService>().Stop(NavigationType::QuestLine, ActivityOf(_config.Id)); }

void BattleAreaActivityBlocker::Act() { Services::Get<BattleAreaActivityService>().Block(ActivityOf(_config.Id), _config.Enable); }

void AddOneTimeBattleArea::Act() { AreaFlow().SetOneTimeAreaActive(_config.BattleAreaId); }

void AddOneTimeBattleArea::DebugSkip() { BattleAreaFlowService::SaveAsCompleted(_config.BattleAreaId); }

// Waits

void WaitForBattleAreaCompletion::Start() {
    // The model is set so that the area can show its progress in this quest's view. Stop takes
    // back both settings; whatever Start gains in future needs its counterpart there.
    AreaFlow().SetModel(_config.Id, _context.Model);
    AreaFlow().SetFarNavigationEnabled(_config.Id, true);
}

void WaitForBattleAreaCompletion::Stop() {
    AreaFlow().SetModel(_config.Id, nullptr);
    AreaFlow().SetFarNavigationEnabled(_config.Id, false);
}

QuestStatus WaitForBattleAreaCompletion::GetStatus() const {
    return AreaFlow().IsCompleted(_config.Id) ? QuestStatus::Completed : QuestStatus::Running;
}

void WaitForBattleAreaCompletion::DebugSkip() { BattleAreaFlowService::SaveAsCompleted(_config.Id); }

Routine WaitHealthForBattleAreaCompletion::Run() {
    // An area that is already completed ends the step before guidance begins, without the black
    // screen and the healing.
    if (AreaFlow().IsCompleted(_config.Id)) co_return;
    AreaFlow().SetFarNavigationEnabled(_config.Id, true);
    // Runs on every way out of the routine, including the early return in the loop and a stop from
    // outside.
    Undo endGuidance([this] { AreaFlow().SetFarNavigationEnabled(_config.Id, false); });
    BanditSpawnGroupHandle group = Services::Get<BattleAreaActivityDataService>().GetGroupHandle(_config.TargetGroupId);
    // Health is a share from 1 down. While the group gives no value, the last one is kept, so a
    // group that has not spawned does not count as beaten. With a minimum of 0.3, readings of
    // none, 0.5 and 0.25 give 1, 0.5 and 0.25, and the loop ends at the third.
    for (float health = 1; health > _config.MinHealthPercent; co_await NextFrame()) {
        if (AreaFlow().IsCompleted(_config.Id)) co_return;
        health = Services::Get<BanditsNpcService>().TryGetGroupHealthPercent(group).value_or(health);
    }
    // Declared outside the block so that the hold on play lasts through the completion and the
    // healing, until the routine ends.
    Undo endsFight;
    if (_config.NeedShowBlackScreenInEnd) { // a later step hides it
        // Under the black screen a dead player would see nothing until the revival, and nobody could close the bag or the map.
        co_await Until(TimelineCinematicService::CanHoldPlay);
        endsFight = TimelineCinematicService::HoldPlay();
        co_await Services::Get<LoadingViewService>().ShowBlackScreenRoutine();
    }
    co_await AreaFlow().Complete(_config.Id);
    auto& player = Services::Get<PlayerService>();
    player.IncreaseHealth(100);
    player.FinishHealthBarAutoHideTimer();
}

void WaitHealthForBattleAreaCompletion::DebugSkip() { BattleAreaFlowService::SaveAsCompleted(_config.Id); }

Routine RobberyMissionBattleAreaComplete::Run() {
    _status = QuestStatus::Standby;
    auto& missions = Services::Get<RobberyMissionsService>();
    missions.SetFarNavigationEnabled(_config.BattleAreaID, _context.Layer, true); // also leads back a player who was revived or has fled
    co_await Until([&] { return missions.IsBattleAreaCompleted(_config.BattleAreaID); });
}

} // namespace Vantor
