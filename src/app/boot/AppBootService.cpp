#include "app/boot/AppBootService.h"

#include "core/utility/DeveloperSwitch.h"
#include "core/utility/TaskUtils.h"
#include "online/ads/IBannerService.h"
#include "online/ads/IInterstitialService.h"
#include "online/ads/IRewardedVideoService.h"
#include "online/notifications/LocalNotificationsService.h"
#include "platform/device/Input.h"
#include "platform/frame/Frame.h"
#include "world/levels/AppScenes.h"

namespace Vantor {

static constexpr int FirstCity = 1;

// An outside service that fails or never answers must not keep the game from starting.
static Routine Await(Task<> start) {
    try {
        co_await std::move(start);
    } catch (...) {
        LogCaught("The start of an outside service");
    }
}

static Task<> InTime(Task<> start) { return TaskUtils::AwaitWithTimeout(std::move(start), 5); }

// The first one starts the ad network, without which the others have no ads. So they wait for it, even if the boot does not.
static Task<> StartAds() {
    co_await Await(Services::Get<IRewardedVideoService>().InitAsync({}));
    co_await Await(Services::Get<IInterstitialService>().InitAsync({}));
    co_await Await(Services::Get<IBannerService>().InitAsync({}));
}

Routine AppBootService::RunRoutine() {
    Undo restore([before = std::exchange(App::RunInBackground, true)] { App::RunInBackground = before; });
    Input::MultiTouch = DeveloperSwitch::IsOn(); // four fingers open the developer menu
    try {
        co_await BootRoutine();
    } catch (const Cancelled&) {
    } catch (...) {
        _sceneService->EndLevelByError("The boot");
    }
}

Routine AppBootService::BootRoutine() {
    _clock->Init();
    _appSessionService->Run();
    Services::Get<IAttributionService>().Init();
    LoadingPresenter& loading = _loadingViewService->GetLoadingPresenter();
    loading.SetProgress(0);
    loading.AnimateProgress(0.9f, 20);
    co_await Await(InTime(Services::Get<IRemoteAnalyticsService>().InitAsync({})));
    co_await Await(InTime(Services::Get<ISocialSdkService>().InitAsync({})));
    co_await Await(InTime(Services::Get<IEventAnalyticsService>().InitAsync({})));
    co_await Await(InTime(Services::Get<LocalNotificationsService>().InitAsync({})));
    co_await LoadLevelRoutine();
    loading.SetProgress(0.9f);
    loading.AnimateProgress(0.99f, 2);

    _analyticsService->SendLoadingEnd();
    _analyticsService->StartPlayTime();
    co_await Await(InTime(StartAds()));
}

// If a level is already open (--level), that level is run instead of the saved one.
Routine AppBootService::LoadLevelRoutine() {
    std::string open = Scenes::Active().Name();
    std::optional<LevelType> levelType = AppScenes::TryGetLevelType(open);
    int levelIndex = levelType ? AppScenes::FindLevelIndex(open) : ChooseCity();
    switch (levelType.value_or(LevelType::City)) {
    case LevelType::City:
        co_await _cityLoadService->LoadAndRunCityRoutine(levelIndex);
        _cityLoadService->FinalizeCityLoading(levelIndex);
        break;
    case LevelType::Dungeon:
        co_await _dungeonLoadService->LoadAndRunDungeonRoutine(levelIndex);
        _dungeonLoadService->FinalizeDungeonLoading(levelIndex);
        break;
    case LevelType::Jail: throw OutOfRange("levelType");
    }
}

// The first city, unless the player left another one for a robbery mission, which does not survive a restart.
int AppBootService::ChooseCity() const {
    const GameState& state = _gameStateService->GetGameState();
    int home = AppScenes::IsIslandScene(state.CityLoadState.ActiveCityIndex) ? state.RobberyMissionsState.HomeCityIndex : FirstCity;
    return home >= 0 && _cityLoadService->HasCity(home) ? home : FirstCity;
}

} // namespace Vantor
