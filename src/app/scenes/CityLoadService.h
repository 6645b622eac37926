#pragma once

#include "app/scenes/SceneLoadHelper.h"
#include "app/scenes/SceneService.h"
#include "core/persistence/StateServices.h"
#include "platform/base/Tables.h"

#include <memory>

namespace Vantor {

struct QuestConfig;

// What the city goes on with after a visit to a dungeon or an island. It is not saved.
struct CityMemory {
    std::weak_ptr<GameState> Game; // the one that it belongs to
    OrderedMap<const QuestConfig*, int> FinishedSteps; // of quests that are not finished yet
    OrderedSet<std::string> ToldTasks; // titles of unfinished quests that the phone has announced
    bool IsDayWorkTold = false;
};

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

    CityMemory& Memory(); // a new one after the saved game has been replaced

    std::vector<LevelPartSpecification> TakeParts() { return _helper.TakeParts(); } // for LevelStreamingService

private:
    SceneLoadHelper _helper{LevelType::City};
    bool _shouldPresentCityIntro = false;
    CityMemory _memory;
    Uses<SceneService> _sceneService;
    Uses<GameStateService> _gameStateService;
    Uses<LoadingViewService> _loadingViewService;
};

} // namespace Vantor
