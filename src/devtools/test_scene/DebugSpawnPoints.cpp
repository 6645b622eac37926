/*
 * Starts the configured battle area activities of a test scene, in the order of their list, once a
 * wait of two seconds is over.
 */
#include "devtools/test_scene/DebugSpawnPoints.h"

#include "bandits/battle_areas/BattleAreaActivityService.h"
#include "bandits/battle_areas/SceneBattleAreaActivities.h"

namespace Vantor {

Routine TestSceneBattleAreaActivator::ActivateAreas() {
    co_await Seconds(2);
    auto& activities = Services::Get<SceneBattleAreaActivities>();
    for (const Config& config : _configs) {
        // The Id finds the activity, whose area then gives the handle that Start takes.
        BattleAreaActivityHandle activity = activities.GetActivityHandle(activities.GetById(config.Id).Area());
        Services::Get<BattleAreaActivityService>().Start(NavigationType::QuestLine, activity, config.LayoutIndex, config.BanditLevel);
    }
}

} // namespace Vantor
