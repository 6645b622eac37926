#include "online/Kinds.h"

#include "app/flow/GameplayServicesInitter.h"
#include "core/services/ServiceMakers.h"
#include "online/ads/StubAdServices.h"
#include "online/ads/UIRewardedVideoButtonHandler.h"
#include "online/analytics/AnalyticsService.h"
#include "online/analytics/QuestLineAnalytics.h"
#include "online/analytics/StubServices.h"
#include "online/notifications/LocalNotificationsService.h"
#include "platform/data/Describe.h"
#include "platform/outside/StandIns.h"

namespace Vantor {

void AddOnlineKinds() {
    AddKinds<Component, StubAdView, UIRewardedVideoButtonHandler>();
    AddKinds<Content, LocalNotificationsConfig>();
}

void AddOnlineServices(ServiceMakers& makers, GameplayServicesInitter& level) {
    if (level.IsDungeon())
        makers.Add<IQuestLineAnalytics, DungeonQuestLineAnalytics>([] { return Make<DungeonQuestLineAnalytics>(); });
    else
        makers.Add<IQuestLineAnalytics, CityQuestLineAnalytics>([] { return Make<CityQuestLineAnalytics>(); });
}

// No outside service listens to this build: the game plays with what stands in for them.
void AddOnlineAppServices(ServiceMakers& makers) {
    makers.Add<ISocialSdkService, StubSocialSdkService>([] { return Make<StubSocialSdkService>(); });
    makers.Add<IRemoteAnalyticsService, StubRemoteAnalyticsService>([] { return Make<StubRemoteAnalyticsService>(); });
    makers.AddAlso<IRemoteConfigService, IRemoteAnalyticsService>();
    makers.Add<IAttributionService, StubAttributionService>([] { return Make<StubAttributionService>(); });
    makers.Add<IEventAnalyticsService, StubEventAnalyticsService>([] { return Make<StubEventAnalyticsService>(); });
    makers.Add<IInterstitialService, StubInterstitialService>([] { return Make<StubInterstitialService>(); });
    makers.Add<IAdsDebugService, StubAdsDebugService>([] { return Make<StubAdsDebugService>(); });
    makers.Add<IRewardedVideoService, StubRewardedVideoService>([] { return Make<StubRewardedVideoService>(); });
    makers.Add<IBannerService, StubBannerService>([] { return Make<StubBannerService>(); });
    makers.Add<AnalyticsService>([] { return Make<AnalyticsService>(AlwaysOnline()); });
    makers.Add<LocalNotificationsService>([] { return Make<LocalNotificationsService>(UnseenNotifications()); });
}

} // namespace Vantor
