#pragma once

#include "app/scenes/LevelType.h"
#include "core/services/Services.h"
#include "platform/base/Tables.h"
#include "world/streaming/LevelPartSpecification.h"
#include "world/streaming/SceneRootsActivator.h"

#include <functional>
#include <optional>
#include <string>
#include <vector>

namespace Vantor {

// Loads the levels of one type part by part, and activates their parts. During a level change it tracks both the old and the new level.
class SceneLoadHelper final : public Owner {
public:
    explicit SceneLoadHelper(LevelType levelType) : _levelType(levelType) {}

    ~SceneLoadHelper() override { StopRoutines(); } // now, while the members that their Undos restore still exist

    // Unloads all other scenes first, so that nothing in the new level meets the services of the last one.
    Routine LoadScenesRoutine(int levelIndex, Function<void()> onLastEnded = {});
    Routine ReloadScenesRoutine(int levelIndex); // unloads all open scenes first, and activates every part
    void FinalizeLoading(int levelIndex); // makes the level the active scene and starts its services

    // Loading single parts, for streaming. A stopped part stays open with its objects inactive.
    void BeginPartLoading(int levelIndex, int partIndex);
    void SpeedUpPartLoading(int levelIndex, int partIndex); // activates all objects at once; call it before loading begins
    void StopPartLoading(int levelIndex, int partIndex);

    std::optional<LevelPartSpecification> TryGetLoadedPartSpecification(int levelIndex, int partIndex) const; // loaded and switched on
    void GetLoadedPartSpecifications(int levelIndex, std::vector<LevelPartSpecification>& buffer) const; // in loading order

    int CountParts(int levelIndex) const; // of a level that is loaded or loading

    bool HasLevel(int levelIndex) const { return Scenes::IsInList(GetMainPartScenePath(levelIndex)); } // true if its scene file exists

    std::string GetMainPartScenePath(int levelIndex) const;

private:
    struct Part final : Owner {
        Part(int levelIndex, int index, std::string path) : LevelIndex(levelIndex), Index(index), Path(std::move(path)) {}

        const int LevelIndex, Index;
        const std::string Path;
        SceneOperation Opening;
        bool HasActivators = false;
        std::vector<Own<SceneRootsActivator>> Activators; // completed ones are removed
        RoutineHandle Loading; // started by streaming
    };

    struct Level {
        std::vector<Own<Part>> Parts;
        std::vector<LevelPartSpecification> Loaded;
    };

    void BeginLevel(int levelIndex);
    void EndLevel(int levelIndex);
    void EndLevelsExcept(int levelIndex);
    Part* FindPart(int levelIndex, int partIndex) const;
    bool IsOnFromStart(int partIndex) const;
    void RequestOpening(Part& part) const;
    int CountActivating() const;

    Routine LoadPartsRoutine(int levelIndex, Function<bool(int partIndex)> isWanted);
    Routine PartLoadingRoutine(Ref<Part> part);
    Routine SpeedUpPartLoadingRoutine(Ref<Part> part);
    Routine OpenRoutine(Ref<Part> part);
    Routine RunSceneRootsActivatorsRoutine(Ref<Part> part);

    const LevelType _levelType;
    OrderedMap<int, Level> _levels;
    bool _isActivating = false; // only one part's roots are activated at a time
    Uses<SceneRootsActivatorFactory> _sceneRootsActivatorFactory;
};

} // namespace Vantor
