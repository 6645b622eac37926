#include "quests/Kinds.h"

#include "app/flow/GameplayServicesInitter.h"
#include "core/services/ServiceMakers.h"
#include "platform/data/Describe.h"
#include "platform/ui/Graphic.h"
#include "quests/business/BusinessAssets.h"
#include "quests/line/QuestLineStateService.h"
#include "quests/steps/SegmentDescription.h"
#include "quests/world/Kinds.h"

namespace Vantor {

void AddQuestKinds() {
    AddQuestWorldKinds();
    AddKinds<Content, BusinessAssets, ChapterConfig, QuestLineConfig, QuestLineLoopConfig>();
}

void AddQuestServices(ServiceMakers& makers, GameplayServicesInitter& level) {
    if (level.IsDungeon())
        makers.Add<IQuestLineProvider, DungeonQuestLineProvider>();
    else
        makers.Add<IQuestLineProvider, CityQuestLineProvider>();
    makers.Add<QuestLineStateService>();
    makers.Add<QuestSegmentDescriptionService>();
    AddQuestWorldServices(makers);
}

} // namespace Vantor
