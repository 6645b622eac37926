#include "app/scenes/SceneService.h"

namespace Vantor {

Routine SceneService::ChangeLevelRoutine(Routine change) {
    while (_isChangingLevel) co_await NextFrame();
    _isChangingLevel = true;
    Undo done([this] { _isChangingLevel = false; });
    _gameTimeService->ResetTimeScale(); // the fade runs on game time, which the ending level may have left slowed
    try {
        co_await _loadingViewService->ShowBlackScreenRoutine();
        co_await change;
    } catch (...) {
        LogCaught("The change of level");
        _loadingViewService->ShowError();
    }
}

} // namespace Vantor
