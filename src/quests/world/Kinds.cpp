/*
 * Registers component and content types of the quest world, and adds its services to the caller's
 * makers.
 */
#include "quests/world/Kinds.h"

#include "core/services/ServiceMakers.h"
#include "platform/content/Content.h"
#include "platform/data/Describe.h"
#include "quests/world/MotorbikeRewardedService.h"
#include "quests/world/NpcPresenter.h"
#include "quests/world/QuestFailQueryService.h"
#include "quests/world/QuestNpcService.h"
#include "quests/world/QuestNpcSpawnPoint.h"
#include "quests/world/QuestTransportService.h"
#include "quests/world/QuestTransportSpawnPoint.h"
#include "quests/world/QuestWorldBlocker.h"
#include "quests/world/QuestWorldBlockerService.h"
#include "quests/world/SceneObjectActivateByIdService.h"
#include "vehicles/body/Car.h"

namespace Vantor {

void AddQuestWorldKinds() {
    AddKinds<Component, NPCPresentationView3d, NPCPresentationViewUI, QuestNpc, QuestNpcSpawnPoint, QuestTransportSpawnPoint,
        QuestWorldBlocker>();
    // Content types are plain data: MotorbikeRewardedService reads this one through Content::Only.
    AddKinds<Content, MotorbikeRewardedConfig>();
    // NpcPresentationAssets points to a prefab of NPCPresentationView3d, which is registered as a
    // component above.
    AddKinds<Content, NpcPresentationAssets, WorldBlockerAssets>();
}

// The list is not sorted by dependence: MotorbikeRewardedService uses QuestTransportService, which
// is added after it.
void AddQuestWorldServices(ServiceMakers& makers) {
    makers.Add<MotorbikeRewardedService>();
    makers.Add<QuestFailQueryService>();
    makers.Add<QuestNpcService>();
    makers.Add<QuestTransportService>();
    makers.Add<QuestWorldBlockerService>();
    makers.Add<SceneObjectActivateByIdService>();
}

} // namespace Vantor
