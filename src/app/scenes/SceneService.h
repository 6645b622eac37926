#pragma once

#include "app/scenes/LoadingViewService.h"
#include "core/time/GameTimeService.h"

namespace Vantor {

// Leads from one level to the next: one change at a time, at normal speed, and behind the black screen. What goes wrong is told there.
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
