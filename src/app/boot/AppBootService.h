/*
 * Declares the service whose start launches the boot as a chain of routines: RunRoutine wraps
 * BootRoutine, which awaits LoadLevelRoutine, and that asks ChooseCity for a city if no level is
 * open yet.
 */
#pragma once

#include "core/time/AppSessionService.h"
#include "online/analytics/AnalyticsService.h"
#include "world/levels/CityLoadService.h"
#include "world/levels/DungeonLoadService.h"

namespace Vantor {

// Boots the game: starts the outside services, then loads the city.
class AppBootService final : public Owner, public IService, public IStart {
public:
    void OnStart() override { StartRoutine(RunRoutine()); }

private:
    Routine RunRoutine();
    // May throw: RunRoutine catches what escapes from here and ends the level with an error.
    Routine BootRoutine();
    Routine LoadLevelRoutine();
    int ChooseCity() const;

    Uses<IClock> _clock;
    Uses<AnalyticsService> _analyticsService;
    Uses<AppSessionService> _appSessionService;
    Uses<GameStateService> _gameStateService;
    Uses<LoadingViewService> _loadingViewService;
    Uses<SceneService> _sceneService;
    Uses<CityLoadService> _cityLoadService;
    Uses<DungeonLoadService> _dungeonLoadService;
};

} // namespace Vantor
