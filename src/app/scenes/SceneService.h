#pragma once

#include "app/scenes/LoadingViewService.h"
#include "core/time/GameTimeService.h"

namespace Vantor {

// Runs level changes one at a time, at normal game speed and behind the black screen. A failure is shown on the loading screen.
class SceneService final : public Owner, public IService {
public:
    // A change that begins while another one is under way waits for its turn.
    void ChangeLevel(Routine change) { StartRoutine(ChangeLevelRoutine(std::move(change))); }

    bool IsChangingLevel() const { return _isChangingLevel; }

private:
    Routine ChangeLevelRoutine(Routine change);

    bool _isChangingLevel = false;
    Uses<GameTimeService> _gameTimeService;
    Uses<LoadingViewService> _loadingViewService;
};

} // namespace Vantor
