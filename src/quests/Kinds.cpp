#include "quests/Kinds.h"

#include "app/flow/GameplayServicesInitter.h"
#include "core/services/ServiceMakers.h"
#include "platform/data/Describe.h"
#include "quest_steps/LastingSteps.h"
#include "quests/line/QuestLineStateService.h"
#include "quests/steps/SegmentDescription.h"

namespace Vantor {

void AddQuestKinds() {
    AddKinds<Content, ChapterConfig, QuestLineConfig, QuestLineLoopConfig>();
    AddKinds<ISegmentConfig, ActivateStaticNpcConfig, ChangeRespawnPointConfig, DayNightTimeScheduleConfig, DisableBlackScreenOnStartConfig,
        DisableCameraFlightConfig, EnableGameStateAutoSaveConfig, HudVisibilitySwitchConfig, NewLevelConfig, QuestNpcShowTextConfig,
        SendTutorialStepConfig, SetOpenedDoorEntranceConfig, SetPlayerClothConfig, UnlockDistrictConfig, WeaponPanelActivatorConfig>();
}

void AddQuestServices(ServiceMakers& makers, GameplayServicesInitter& level) {
    if (level.IsDungeon())
        makers.Add<IQuestLineProvider, DungeonQuestLineProvider>([] { return Make<DungeonQuestLineProvider>(); });
    else
        makers.Add<IQuestLineProvider, CityQuestLineProvider>([] { return Make<CityQuestLineProvider>(); });
    makers.Add<QuestLineStateService>([] { return Make<QuestLineStateService>(); });
    makers.Add<QuestSegmentDescriptionService>([] { return Make<QuestSegmentDescriptionService>(); });
}

} // namespace Vantor
