#include "core/persistence/Progress.h"

#include <algorithm>
#include <functional>

namespace Vantor {

// The length of a record or map at the beginning of a text. None of those that are left out holds a text with a bracket.
static size_t LengthOfValue(std::string_view text) {
    int depth = 0;
    auto closes = [&](char sign) { return (depth += (sign == '{') - (sign == '}')) == 0; };
    return static_cast<size_t>(std::ranges::find_if(text, closes) - text.begin());
}

int64_t ProgressOf(std::string_view game) {
    size_t hash = 0;
    auto count = [&](std::string_view part) { hash = hash * 31 + std::hash<std::string_view>()(part); };
    for (std::string_view left : {R"("LatestCityPositions": )", R"("AppSessionsState": )", R"("QualityState": )", R"("CloudState": )"}) {
        size_t start = game.find(left); // in the order in which they are written
        if (start == game.npos) continue;
        count(game.substr(0, start));
        game.remove_prefix(start + left.size());
        game.remove_prefix(LengthOfValue(game));
    }
    count(game);
    return static_cast<int64_t>(hash);
}

} // namespace Vantor
