/*
 * Loads a dungeon as one level change: its scenes, then the fade from black, then its services.
 */
#include "world/levels/DungeonLoadService.h"

namespace Vantor {

void DungeonLoadService::LoadDungeon(int levelIndex) {
    _sceneService->ChangeLevel([this, levelIndex]() -> Routine {
        co_await LoadAndRunDungeonRoutine(levelIndex);
        FinalizeDungeonLoading(levelIndex);
    });
}

Routine DungeonLoadService::LoadAndRunDungeonRoutine(int levelIndex) {
    co_await _helper.LoadScenesRoutine(levelIndex);
    // Returns when the fade begins, so LoadDungeon starts the services while the screen is still
    // clearing.
    co_await _loadingViewService->HideBlackScreenRoutine();
}

} // namespace Vantor
