#include "world/levels/SceneService.h"

#include "platform/scene/Scenes.h"

namespace Vantor {

Routine SceneService::ChangeLevelRoutine(Routine change) {
    while (_isChangingLevel) co_await NextFrame();
    _isChangingLevel = true;
    _hasFailed = false;
    Undo done([this] { _isChangingLevel = false; });
    _gameTimeService->ResetTimeScale(); // the fade runs on game time, which the ending level may have left slowed
    try {
        co_await _loadingViewService->ShowBlackScreenRoutine();
        _loadingViewService->SetCinematicStripesActive(false); // of a camera tour that ends with its level
        co_await change;
    } catch (...) {
        EndLevelByError("The change of level");
    }
}

static std::string TextOfCaught() {
    try {
        throw;
    } catch (const std::exception& error) {
        return error.what();
    } catch (...) {
        return {};
    }
}

void SceneService::EndLevelByError(std::string_view what) {
    LogCaught(what);
    _hasFailed = true;
    _loadingViewService->ShowError(TextOfCaught());
    std::vector<std::string> open;
    for (Scene scene : Scenes::Open()) {
        open.push_back(scene.Path());
        for (Object* root : scene.Roots()) root->SetActive(false); // scenes close in the next frame; until then nothing may run
    }
    Scenes::Unload(std::move(open));
}

} // namespace Vantor
