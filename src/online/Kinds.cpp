/*
 * Registers the online components, configuration records and services with the rest of the
 * program. Level services are chosen per level, while app services are built from stubs and from a
 * folder that stands in for accounts and cloud saves. Code that asks for an interface therefore
 * needs no knowledge of which implementation was registered.
 */
#include "online/Kinds.h"

#include "core/services/ServiceMakers.h"
#include "online/ads/AdMediation.h"
#include "online/ads/BannerPresenter.h"
#include "online/ads/MarketingAdsConfig.h"
#include "online/ads/StubAdServices.h"
#include "online/ads/ThrottledInterstitialService.h"
#include "online/ads/UIInterstitialView.h"
#include "online/ads/UIRewardedVideoButtonHandler.h"
#include "online/analytics/AnalyticsService.h"
#include "online/analytics/QuestLineAnalytics.h"
#include "online/analytics/StubServices.h"
#include "online/auth/AuthenticationService.h"
#include "online/cloud/AutoSaveService.h"
#include "online/cloud/CloudAutoSaveService.h"
#include "online/cloud/NetworkService.h"
#include "online/notifications/LocalNotificationsService.h"
#include "platform/content/Content.h"
#include "platform/data/Describe.h"
#include "platform/outside/FolderCloud.h"
#include "platform/outside/StandIns.h"

namespace Vantor {

void AddOnlineKinds() {
    AddKinds<Component, StubAdView, UIInterstitialView, UIRewardedVideoButtonHandler>();
    // Records that services read through Content, such as the network configuration used by a
    // maker below.
    AddKinds<Content, LocalNotificationsConfig, MarketingAdsConfig, AdMediationConfig, NetworkServiceConfig>();
}

void AddOnlineServices(ServiceMakers& makers, const LevelSetup& level) {
    makers.Add<AutoSaveService>();
    // Asks for the IBannerService registered with the app services when it starts.
    makers.Add<BannerPresenter>();
    makers.Add<ThrottledInterstitialService>();
    // One of two implementations is registered under the same interface, so quest code can report
    // in the same way in a dungeon and in the city.
    if (level.IsDungeon)
        makers.Add<IQuestLineAnalytics, DungeonQuestLineAnalytics>();
    else
        makers.Add<IQuestLineAnalytics, CityQuestLineAnalytics>();
}

// This build has no online vendor: it registers stubs, and a folder serves as the cloud.
void AddOnlineAppServices(ServiceMakers& makers) {
    // The makers below capture this by value, so they can still run after this function has
    // returned and the local is gone.
    FolderCloud cloud;
    makers.Add<AuthenticationService>([cloud] { return Make<AuthenticationService>(cloud.PlatformAccount(), cloud.BackendAccount()); });
    makers.Add<CloudService>([cloud] { return Make<CloudService>(cloud.CloudSave()); });
    makers.Add<CloudAutoSaveService>();
    // The configuration is read when the maker runs, not while services are being registered.
    makers.Add<NetworkService>([] { return Make<NetworkService>(Content::Only<NetworkServiceConfig>(), FolderCloud::Reachability()); });
    // With stub ad services nothing here needs the network's initializer, so it is left out on
    // purpose.
    makers.Omit<AdMediationInitializer>();
    makers.Add<ISocialSdkService, StubSocialSdkService>();
    makers.Add<IRemoteAnalyticsService, StubRemoteAnalyticsService>();
    // Remote configuration is tied to the remote analytics entry above instead of getting a stub
    // of its own.
    makers.AddAlso<IRemoteConfigService, IRemoteAnalyticsService>();
    makers.Add<IAttributionService, StubAttributionService>();
    makers.Add<IEventAnalyticsService, StubEventAnalyticsService>();
    // These four stand where a build with an ad network would use its AdMediation services.
    makers.Add<IInterstitialService, StubInterstitialService>();
    makers.Add<IAdsDebugService, StubAdsDebugService>();
    makers.Add<IRewardedVideoService, StubRewardedVideoService>();
    makers.Add<IBannerService, StubBannerService>();
    makers.Add<AnalyticsService>([] { return Make<AnalyticsService>(FolderCloud::Reachability()); });
    makers.Add<LocalNotificationsService>([] { return Make<LocalNotificationsService>(UnseenNotifications()); });
}

} // namespace Vantor
