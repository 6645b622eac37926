#include "world/levels/CityLoadService.h"

namespace Vantor {

static constexpr float ChangeDuration = 6, ReloadDuration = 20; // seconds that the progress bar takes

void CityLoadService::ChangeAndRunCity(int levelIndex) {
    _shouldPresentCityIntro = true;
    _sceneService->ChangeLevel([this, levelIndex]() -> Routine {
        _loadingViewService->ShowProgress(ChangeDuration);
        if (Scenes::Find(_helper.GetMainPartScenePath(levelIndex)).IsLoaded())
            co_await _helper.ReloadScenesRoutine(levelIndex); // already open: restart it
        else
            co_await LoadAndRunCityRoutine(levelIndex);
        _loadingViewService->GetLoadingPresenter().HideLoading();
        FinalizeCityLoading(levelIndex);
    });
}

void CityLoadService::ReloadAndRunActiveCity(Function<void()> restoreState) {
    _sceneService->ChangeLevel([this, restoreState]() -> Routine {
        if (restoreState) restoreState(); // a level change that was already under way may have set another city
        int levelIndex = _gameStateService->GetGameState().CityLoadState.ActiveCityIndex;
        _loadingViewService->ShowProgress(ReloadDuration);
        co_await _helper.ReloadScenesRoutine(levelIndex);
        if (restoreState) restoreState(); // the old level has ended and writes no more
        _loadingViewService->GetLoadingPresenter().HideLoading();
        FinalizeCityLoading(levelIndex);
    });
}

Routine CityLoadService::LoadAndRunCityRoutine(int levelIndex) {
    // Until the last city has ended, its services write under its index.
    co_await _helper.LoadScenesRoutine(
        levelIndex, [this, levelIndex] { _gameStateService->GetGameState().CityLoadState.ActiveCityIndex = levelIndex; });
}

} // namespace Vantor
