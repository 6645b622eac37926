#pragma once

#include "platform/content/Content.h"

#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

namespace Vantor::Platform {

// The scenes among the content files. A scene's path is that of its file below scenes/: "LevelScenes/City_01_03.txt".
struct SceneFiles {
    static bool IsScene(std::string_view file); // the path is relative to the content folder
    static void UseFolder(const std::filesystem::path& folder);
    static void Add(std::string_view file, std::string text); // with an empty text, the file is read when needed
    static void Check(std::string_view file, Problems& problems); // builds the scene and discards it
    static void CheckAll(Problems& problems, SceneRule rule); // the rule runs only if there are no other problems
};

} // namespace Vantor::Platform
