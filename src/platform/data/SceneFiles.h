#pragma once

#include "platform/data/Content.h"

#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

namespace Vantor::Platform {

// The scenes among the content files. A scene's path is that of its file below scenes/: "LevelScenes/City_01_03.txt".
struct SceneFiles {
    static bool IsScene(std::string_view file); // of the content folder
    static void UseFolder(const std::filesystem::path& folder);
    static void Add(std::string_view file, std::string text); // without a text: it is read when needed
    static void Check(std::string_view file, Problems& problems); // builds it and throws it away
    static void CheckAll(Problems& problems, SceneRule rule); // which is asked when nothing else is wrong
};

} // namespace Vantor::Platform
