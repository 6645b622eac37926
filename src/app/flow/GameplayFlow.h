#pragma once

#include "app/flow/GameplayFlowSceneSetup.h"
#include "app/scenes/LoadingViewService.h"

namespace Vantor {

// Leads the play session of a level, from its first frame to its end.
class GameplayFlow final : public Owner, public IService, public IStart {
public:
    void OnStart() override;

private:
    Routine RunRoutine();
    Routine CreateCharacterRoutine();
    Routine ExitRoutine();

    Uses<GameplayFlowSceneSetup> _gameplayFlowSceneSetup;
    Uses<LoadingViewService> _loadingViewService;
};

} // namespace Vantor
