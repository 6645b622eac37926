#pragma once

#include "core/persistence/StateServices.h"
#include "world/levels/SceneLoadHelper.h"
#include "world/levels/SceneService.h"

namespace Vantor {

// Loads the cities, and the islands of the robbery missions. One of them is the active city, also while the player is in a dungeon.
class CityLoadService final : public Owner, public IService {
public:
    void ChangeAndRunCity(int levelIndex); // with the city's intro
    void ReloadAndRunActiveCity(Function<void()> restoreState = {}); // the callback reverts what the ending level still saves

    // The two steps of a load, public for AppBootService.
    Routine LoadAndRunCityRoutine(int levelIndex);

    void FinalizeCityLoading(int levelIndex) { _helper.FinalizeLoading(levelIndex); }

    bool HasCity(int levelIndex) const { return _helper.HasLevel(levelIndex); }

    bool ShouldPresentCityIntro() const { return _shouldPresentCityIntro; }

    void SetCityIntroPresented() { _shouldPresentCityIntro = false; }

    std::vector<LevelPartSpecification> TakeParts() { return _helper.TakeParts(); } // for LevelStreamingService

private:
    SceneLoadHelper _helper{LevelType::City};
    bool _shouldPresentCityIntro = false;
    Uses<SceneService> _sceneService;
    Uses<GameStateService> _gameStateService;
    Uses<LoadingViewService> _loadingViewService;
};

} // namespace Vantor
