/*
 * Turns a level's type and numbers into the path of a part's scene file, and reads them back from
 * a scene's name. The parsing half needs the bare name without its folder, because the type is
 * matched at the very start.
 */
#include "world/levels/AppScenes.h"

#include "core/utility/StringExt.h"
#include "platform/data/Enums.h"

namespace Vantor {

std::string AppScenes::GetPartPath(LevelType levelType, int levelIndex, int partIndex) {
    return Platform::Format("LevelScenes/{0}_{1:00}_{2:00}.txt", Platform::NameOf(levelType), levelIndex, partIndex);
}

std::optional<LevelType> AppScenes::TryGetLevelType(std::string_view sceneName) {
    for (const auto& [levelType, name] : Platform::MembersOf<LevelType>()) {
        if (sceneName.starts_with(name)) return levelType;
    }
    return std::nullopt;
}

// Each pass cuts the text off behind the next underscore, so place 0 already skips the type:
// City_01_03 gives 1 for place 0 and 3 for place 1.
int AppScenes::FindIndexFromName(std::string_view sceneName, int indexPlace) {
    for (int place = 0; place <= indexPlace; ++place) {
        size_t end = sceneName.find('_');
        if (end == sceneName.npos) return -1;
        sceneName.remove_prefix(end + 1);
    }
    std::string_view piece = sceneName.substr(0, sceneName.find('_'));
    return TryConvert<int>(piece).value_or(-1);
}

bool AppScenes::IsMainPartSceneName(std::string_view sceneName, LevelType levelType, int levelIndex) {
    return TryGetLevelType(sceneName) == levelType && FindLevelIndex(sceneName) == levelIndex &&
           FindPartIndex(sceneName) == MainLevelPartIndex;
}

} // namespace Vantor
