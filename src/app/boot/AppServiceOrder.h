#pragma once

#include <string_view>

namespace Vantor {

// The services that live as long as the app, in the order in which they are registered, woken, started and ticked.
inline constexpr std::string_view AppServiceOrder[] = {
    "DebugConsoleVisualiserService",
    "LoadingViewService",
    "LoggerFactory",
    "GameTimeService",
    "BootStateService",
    "GameStateService",
    "AnalyticsStateService",
    "SaveRepairService",
    "AuthenticationService",
    "CloudService",
    "CloudAutoSaveService",
    "AppSessionService",
    "SceneService",
    "SceneRootsActivatorFactory",
    "CityLoadService",
    "DungeonLoadService",
    "ISocialSdkService",
    "IRemoteAnalyticsService",
    "IRemoteConfigService",
    "IAttributionService",
    "IEventAnalyticsService",
    "AdMediationInitializer",
    "IInterstitialService",
    "IAdsDebugService",
    "IRewardedVideoService",
    "IBannerService",
    "AnalyticsService",
    "IClock",
    "LocalNotificationsService",
    "AppBootService",
    "UnscaledTimeShaderPropertyUpdater",
    "PostProcessEffectService",
    "NetworkService",
};

} // namespace Vantor
