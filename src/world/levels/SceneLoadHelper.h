#pragma once

#include "core/services/Services.h"
#include "world/levels/LevelType.h"
#include "world/streaming/LevelPartSpecification.h"

#include <string>
#include <utility>
#include <vector>

namespace Vantor {

// Loads the levels of one type. From then on the level's LevelStreamingService switches its parts.
class SceneLoadHelper final : public Owner {
public:
    explicit SceneLoadHelper(LevelType levelType) : _levelType(levelType) {}

    // Unloads all other scenes first, so that nothing in the new level meets the services of the last one.
    Routine LoadScenesRoutine(int levelIndex, Function<void()> onLastEnded = {});
    Routine ReloadScenesRoutine(int levelIndex); // unloads all open scenes first, and activates every part
    void FinalizeLoading(int levelIndex); // makes the level the active scene and starts its services

    std::vector<LevelPartSpecification> TakeParts() { return std::exchange(_parts, {}); } // of the level that was loaded last

    bool HasLevel(int levelIndex) const { return Scenes::IsInList(GetMainPartScenePath(levelIndex)); } // true if its scene file exists

    std::string GetMainPartScenePath(int levelIndex) const;

private:
    Routine LoadPartsRoutine(int levelIndex, Function<bool(int partIndex)> isOnFromStart);
    bool IsOnFromStart(int partIndex) const;

    const LevelType _levelType;
    std::vector<LevelPartSpecification> _parts;
    Uses<SceneRootsActivatorFactory> _sceneRootsActivatorFactory;
};

} // namespace Vantor
