#pragma once

#include "core/time/GameTimeService.h"
#include "world/levels/LoadingViewService.h"

namespace Vantor {

// Runs level changes one at a time, at normal game speed and behind the black screen. A level that can't be loaded or started ends, and the
// loading screen says why.
class SceneService final : public Owner, public IService {
public:
    // A change that begins while another one is under way waits for its turn.
    void ChangeLevel(Routine change) { StartRoutine(ChangeLevelRoutine(std::move(change))); }

    bool IsChangingLevel() const { return _isChangingLevel; }

    void EndLevelByError(std::string_view what); // call it in a catch, with what was being done

    bool HasFailed() const { return _hasFailed; } // the loading screen shows an error, and there is no level

private:
    Routine ChangeLevelRoutine(Routine change);

    bool _isChangingLevel = false, _hasFailed = false;
    Uses<GameTimeService> _gameTimeService;
    Uses<LoadingViewService> _loadingViewService;
};

} // namespace Vantor
