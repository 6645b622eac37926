#pragma once

#include "world/levels/GameplayFlowSceneSetup.h"
#include "world/levels/LoadingViewService.h"

namespace Vantor {

// Runs the play session of a level: the player's creation, the intro, the quest line and the exit.
class GameplayFlow final : public Owner, public IService, public IStart {
public:
    void OnStart() override { StartRoutine(RunRoutine()); }

private:
    Routine RunRoutine();
    Routine BeginRoutine();
    Routine CreateCharacterRoutine();

    Uses<GameplayFlowSceneSetup> _gameplayFlowSceneSetup;
    Uses<LoadingViewService> _loadingViewService;
};

} // namespace Vantor
