/*
 * Owns the controllers of the repeated fights and of the one-time segments, and ties their life to
 * that of the level. OnStart has to come before Run, which uses both without a check. Both work on
 * the same held game state and get their fights from CreateFight, the one-time controller by way
 * of CreateOneTimeController.
 */
#include "bandits/battle_areas/flow/BattleAreaFlowService.h"

#include "bandits/battle_areas/flow/BattleAreaFlowContext.h"
#include "core/persistence/StateServices.h"
#include "core/services/NotYet.h"
#include "core/time/SystemClock.h"
#include "quest_steps/LastingSteps.h"
#include "quests/line/QuestLineStateService.h"

namespace Vantor {

static Own<IOneTimeController> CreateFight(const OneTimeBattleAreaConfig& config) { return Make<BattleAreaFlowContext>(config); }

static Own<IOneTimeController> CreateOneTimeController(const OneOf<IOneTimeSegmentConfig>& config) {
    if (const auto* fight = config.As<OneTimeBattleAreaConfig>()) return CreateFight(*fight);
    NotYet("OneTimeCompetitiveRaceController"); // runs StartRace and RaceRoutine of the race service; it can't be ended early
    NotYet("OneTimeSprayGraffiti");
    NotYet("OneTimeLootCollectable");
    return nullptr;
}

void BattleAreaFlowService::OnStart() {
    const auto& config = Content::Only<BattleAreaFlowConfig>();
    // The state is held first because both controllers are built on it.
    _gameState = Services::Get<GameStateService>().HoldState();
    _repeatedController = Make<RepeatedBattleAreaController>(config, *_gameState, Services::Get<IClock>(), CreateFight);
    _oneTimeSegmentController = Make<OneTimeSegmentController>(config, *_gameState, CreateOneTimeController);
    // An area whose quest step is still open is passed to Ignore; a finished step leaves its area
    // to the controller.
    for (const auto& [step, isDone] : Services::Get<QuestLineStateService>().FindOrderedSegments<AddOneTimeBattleAreaConfig>())
        if (!isDone) _oneTimeSegmentController->Ignore(step.BattleAreaId);
}

// Their routines must not take another step once the level's services are gone.
void BattleAreaFlowService::Destroy() {
    _repeatedController = nullptr;
    _oneTimeSegmentController = nullptr;
}

void BattleAreaFlowService::Run() {
    _repeatedController->Run();
    _oneTimeSegmentController->Run();
}

} // namespace Vantor
