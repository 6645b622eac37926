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

// Opens the levels of one type, part by part, and switches their parts on. While one level takes the place of another, it knows both.
class SceneLoadHelper final : public Owner {
public:
    explicit SceneLoadHelper(LevelType levelType) : _levelType(levelType) {}

    ~SceneLoadHelper() override { StopRoutines(); } // now, while the members that their Undos restore still exist

    Routine LoadScenesRoutine(int levelIndex); // beside what is open, which goes once the new level stands
    Routine ReloadScenesRoutine(int levelIndex); // in place of all that is open, and with every part on
    void FinalizeLoading(int levelIndex); // the level joins the world, and its services begin

    // A single part, for the streaming. Stopped, it stays open with its objects off.
    void BeginPartLoading(int levelIndex, int partIndex);
    void SpeedUpPartLoading(int levelIndex, int partIndex); // all its objects at once; only before it begins to load
    void StopPartLoading(int levelIndex, int partIndex);

    std::optional<LevelPartSpecification> TryGetLoadedPartSpecification(int levelIndex, int partIndex) const; // loaded and switched on
    void GetLoadedPartSpecifications(int levelIndex, std::vector<LevelPartSpecification>& buffer) const; // in the order of their loading

    int CountParts(int levelIndex) const; // of a level that is there or coming

    bool HasLevel(int levelIndex) const { return Scenes::IsInList(GetMainPartScenePath(levelIndex)); } // among the game's files

    std::string GetMainPartScenePath(int levelIndex) const;

private:
    struct Part final : Owner {
        Part(int levelIndex, int index, std::string path) : LevelIndex(levelIndex), Index(index), Path(std::move(path)) {}

        const int LevelIndex, Index;
        const std::string Path;
        SceneOperation Opening;
        bool HasActivators = false;
        std::vector<Own<SceneRootsActivator>> Activators; // without those that are done
        RoutineHandle Loading; // for the streaming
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

    Routine LoadPartsRoutine(int levelIndex, std::function<bool(int partIndex)> isWanted);
    Routine PartLoadingRoutine(Ref<Part> part);
    Routine SpeedUpPartLoadingRoutine(Ref<Part> part);
    Routine OpenRoutine(Ref<Part> part);
    Routine RunSceneRootsActivatorsRoutine(Ref<Part> part);

    const LevelType _levelType;
    OrderedMap<int, Level> _levels;
    bool _isActivating = false; // the roots of one part at a time
    Uses<SceneRootsActivatorFactory> _sceneRootsActivatorFactory;
};

} // namespace Vantor
