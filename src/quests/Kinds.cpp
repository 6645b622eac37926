/*
 * Registers what the quests need, in two parts: the component and content types, which are the
 * same for every level, and the services, whose choice depends on the level. A dungeon gets its
 * own quest line provider and no map; the remaining services are added in both cases. Each
 * function also calls its counterpart for the quest world, which adds entries of its own.
 */
#include "quests/Kinds.h"

#include "core/services/ServiceMakers.h"
#include "platform/content/Content.h"
#include "platform/data/Describe.h"
#include "platform/ui/Graphic.h"
#include "quests/business/BusinessAssets.h"
#include "quests/business/BusinessSpotService.h"
#include "quests/business/LocalQuestService.h"
#include "quests/business/UILocalQuestChestProgressView.h"
#include "quests/hud/QuestListViewPresenter.h"
#include "quests/hud/SubElementsController.h"
#include "quests/line/AutoLevelProvider.h"
#include "quests/line/QuestGiverService.h"
#include "quests/line/QuestLineService.h"
#include "quests/map/MapIconSpecificationFactory.h"
#include "quests/map/MapService.h"
#include "quests/map/UIMapButton.h"
#include "quests/map/UIMapView.h"
#include "quests/phone/UIPhoneMessageView.h"
#include "quests/resource_lines/RewardPileService.h"
#include "quests/steps/SegmentDescription.h"
#include "quests/widgets/QuestAnnouncers.h"
#include "quests/widgets/UIExperienceGainView.h"
#include "quests/widgets/UIQuestBranchElement.h"
#include "quests/widgets/UIQuestFlyingHeader.h"
#include "quests/widgets/UIQuestItemView.h"
#include "quests/world/Kinds.h"
#include "story/QuestLineStateService.h"

namespace Vantor {

void AddQuestKinds() {
    // The first template argument says what the others are registered as: Component for views and
    // spawn points, Content for configs and assets.
    AddKinds<Component, UIPhoneMessageView, UIQuestHeader, UIQuestListView, UIQuestView, UISubElement>();
    AddKinds<Component, UIChapterAnnouncer, UIExperienceGainView, UIQuestAnnouncer, UIQuestBranchElement, UIQuestCompleteAnnouncer,
        UIQuestFlyingHeader, UIQuestItemView>();

    AddKinds<Component, UIMapButton, UIMapButtonView, UIMapIcon, UIMapPicture, UIMapView, UIMapViewBossIcon, UIMapViewDistrictLabel,
        UIMapViewProgressPanel, UIMapViewProgressPanelHead>();
    AddKinds<Component, RewardPileView>();
    AddKinds<Content, RewardPileAssets, RewardPileConfig>();
    // The types of quests/world are listed in that function, so a new one belongs there and not
    // here.
    AddQuestWorldKinds();
    AddKinds<Component, BusinessSpotView, LocalQuestChestSpawnPoint, UILocalQuestChestProgressView>();
    AddKinds<Content, BusinessesConfig, LocalQuestsConfig>();
    AddKinds<Content, BusinessAssets, ChapterConfig, QuestLineConfig, QuestLineLoopConfig>();
}

void AddQuestServices(ServiceMakers& makers, const LevelSetup& level) {
    // Exactly one provider goes in under the interface, so code that asks for IQuestLineProvider
    // need not know what kind of level it is in.
    if (level.IsDungeon)
        makers.Add<IQuestLineProvider, DungeonQuestLineProvider>();
    else
        makers.Add<IQuestLineProvider, CityQuestLineProvider>();
    // Code that also runs in dungeons must not count on a MapService.
    level.IsDungeon ? makers.Omit<MapService>() : makers.Add<MapService>();
    makers.Add<QuestLineStateService>();
    makers.Add<QuestListViewPresenter>();
    makers.Add<QuestGiverService>();
    makers.Add<LocalQuestService>();
    makers.Add<BusinessSpotService>();
    makers.Add<SubElementsController>();
    makers.Add<AutoLevelProvider>();
    makers.Add<QuestLineService>();
    makers.Add<QuestSegmentDescriptionService>();
    makers.Add<RewardPileService>();
    AddQuestWorldServices(makers);
}

} // namespace Vantor
