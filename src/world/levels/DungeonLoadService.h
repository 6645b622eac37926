#pragma once

#include "world/levels/SceneLoadHelper.h"
#include "world/levels/SceneService.h"

namespace Vantor {

// Loads the dungeons. The active city does not change.
class DungeonLoadService final : public Owner, public IService {
public:
    void LoadDungeon(int levelIndex);

    // The two steps of a load, public for AppBootService.
    Routine LoadAndRunDungeonRoutine(int levelIndex);

    void FinalizeDungeonLoading(int levelIndex) { _helper.FinalizeLoading(levelIndex); }

    bool HasDungeon(int levelIndex) const { return _helper.HasLevel(levelIndex); }

    std::vector<LevelPartSpecification> TakeParts() { return _helper.TakeParts(); } // for LevelStreamingService

private:
    SceneLoadHelper _helper{LevelType::Dungeon};
    Uses<SceneService> _sceneService;
    Uses<LoadingViewService> _loadingViewService;
};

} // namespace Vantor
