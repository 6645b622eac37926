/*
 * Connects the city's one-time segments and repeated battle areas with the saved state and the
 * quest line. OnStart makes a controller for each sort and hands it a factory that turns configs
 * into running activities. OnPlayStarted then sets them going, and Destroy deletes them. The
 * factories take the navigation layer from the quest line when an activity is made.
 */
#include "activities/battle_areas/BattleAreaFlowService.h"

#include "activities/battle_areas/BattleAreaFlowContext.h"
#include "activities/battle_areas/OneTimeLootCollectable.h"
#include "activities/races/OneTimeCompetitiveRaceController.h"
#include "activities/street_robbery/GraffitiSteps.h"
#include "app/dungeon/DungeonService.h"
#include "core/persistence/StateServices.h"
#include "core/time/SystemClock.h"
#include "quests/line/QuestLineService.h"
#include "story/LastingSteps.h"
#include "story/QuestLineStateService.h"

namespace Vantor {

static NavigationLayer FlowLayer() { return Services::Get<QuestLineService>().NavigationLayer(); }

// Serves both controllers: directly for repeated fights, and through CreateOneTimeController for
// those fought once.
static Own<IOneTimeController> CreateFight(const OneTimeBattleAreaConfig& config) {
    return Make<BattleAreaFlowContext>(config, FlowLayer());
}

// Tries the possible types in turn. The result is null when the config holds none of them, so the
// caller has to expect that.
static Own<IOneTimeController> CreateOneTimeController(const OneOf<IOneTimeSegmentConfig>& config) {
    if (const auto* fight = config.As<OneTimeBattleAreaConfig>()) return CreateFight(*fight);
    if (const auto* race = config.As<CompetitiveRaceLocalQuestConfig>()) return Make<OneTimeCompetitiveRaceController>(*race, FlowLayer());
    if (const auto* walls = config.As<OneTimeSprayGraffitiConfig>())
        return Make<OneTimeSprayGraffiti>(*walls, FlowLayer(), NavigationType::QuestLine);
    if (const auto* loot = config.As<OneTimeLootCollectableConfig>())
        return Make<OneTimeLootCollectable>(*loot, FlowLayer(), NavigationType::QuestLine);
    return nullptr;
}

void BattleAreaFlowService::OnStart() {
    const auto& config = Content::Only<BattleAreaFlowConfig>();
    // Both controllers are made with a reference to this state, so the service shares its
    // ownership while they exist.
    _gameState = Services::Get<GameStateService>().HoldState();
    _repeatedController = Make<RepeatedBattleAreaController>(config, *_gameState, Services::Get<IClock>(), CreateFight);
    _oneTimeSegmentController = Make<OneTimeSegmentController>(config, *_gameState, CreateOneTimeController);
    // Segments named by a quest step that is not yet done are left out here, before OnPlayStarted
    // runs the rest. The step switches its segment on later through SetOneTimeAreaActive.
    for (const auto& [step, isDone] : Services::Get<QuestLineStateService>().FindOrderedSegments<AddOneTimeBattleAreaConfig>())
        if (!isDone) _oneTimeSegmentController->Ignore(step.BattleAreaId);
}

// Their routines must not take another step once the level's services are gone.
void BattleAreaFlowService::Destroy() {
    // OnUpdate and the methods that pass calls on use these pointers unchecked, so none may be
    // called after this.
    _repeatedController = nullptr;
    _oneTimeSegmentController = nullptr;
}

void BattleAreaFlowService::OnPlayStarted() {
    if (Services::Get<DungeonService>().IsInside()) return; // a dungeon keeps the index of its city, but has none of its battle areas
    _repeatedController->Run();
    _oneTimeSegmentController->Run();
}

// Changes only the saved state and asks for a save; the controllers are not told.
void BattleAreaFlowService::SaveAsCompleted(const std::string& id) {
    auto& saves = Services::Get<GameStateService>();
    saves.GetGameState().OneTimeSegmentState.CompletedIds.Add(id);
    saves.SaveSoon();
}

} // namespace Vantor
