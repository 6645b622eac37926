#pragma once

#include "world/levels/LevelType.h"

#include <optional>
#include <string>
#include <string_view>

namespace Vantor {

// Builds and parses the names of level scenes: City_01_03 is part 3 of city 1.
struct AppScenes {
    static constexpr int MainLevelPartIndex = 0; // holds the level's services

    static std::string GetPartPath(LevelType levelType, int levelIndex, int partIndex);

    // These parse a scene's name. A missing number is returned as -1.
    static std::optional<LevelType> TryGetLevelType(std::string_view sceneName);
    static int FindIndexFromName(std::string_view sceneName, int indexPlace);

    static int FindLevelIndex(std::string_view sceneName) { return FindIndexFromName(sceneName, 0); }

    static int FindPartIndex(std::string_view sceneName) { return FindIndexFromName(sceneName, 1); }

    static bool IsMainPartSceneName(std::string_view sceneName, LevelType levelType, int levelIndex); // not used in this city

    static bool IsIslandScene(int cityIndex) { return cityIndex >= 90 && cityIndex <= 98; } // the levels of the robbery missions
};

} // namespace Vantor
