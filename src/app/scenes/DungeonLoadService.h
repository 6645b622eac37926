#pragma once

#include "app/scenes/SceneLoadHelper.h"
#include "app/scenes/SceneService.h"

namespace Vantor {

// Loads the dungeons. The active city stays what it is.
class DungeonLoadService final : public Owner, public IService {
public:
    void LoadDungeon(int levelIndex);

    // The two halves of every load, for the boot.
    Routine LoadAndRunDungeonRoutine(int levelIndex);

    void FinalizeDungeonLoading(int levelIndex) { _helper.FinalizeLoading(levelIndex); }

    bool HasDungeon(int levelIndex) const { return _helper.HasLevel(levelIndex); }

    SceneLoadHelper& Parts() { return _helper; } // for the streaming

private:
    SceneLoadHelper _helper{LevelType::Dungeon};
    Uses<SceneService> _sceneService;
    Uses<LoadingViewService> _loadingViewService;
};

} // namespace Vantor
