#include "core/persistence/Progress.h"

#include "core/persistence/StateServices.h"

#include <algorithm>
#include <functional>

namespace Vantor {

// The length of a record or map at the beginning of a text. None of those that are left out holds a text with a bracket.
static size_t LengthOfValue(std::string_view text) {
    int depth = 0;
    auto closes = [&](char sign) { return (depth += (sign == '{') - (sign == '}')) == 0; };
    return static_cast<size_t>(std::ranges::find_if(text, closes) - text.begin());
}

// What is left out counts as in a new game. Saved games hold such fingerprints, so they must stay the same.
int64_t ProgressOf(std::string_view game) {
    static const std::string newGame = WriteJson(GameState());
    std::string counted;
    counted.reserve(game.size());
    for (std::string_view left : {R"("LatestCityPositions": )", R"("AppSessionsState": )", R"("QualityState": )", R"("CloudState": )"}) {
        size_t start = game.find(left); // in the order in which they are written
        if (start == game.npos) continue;
        start += left.size();
        counted += game.substr(0, start);
        game.remove_prefix(start);
        game.remove_prefix(LengthOfValue(game));
        std::string_view none = std::string_view(newGame).substr(newGame.find(left) + left.size());
        counted += none.substr(0, LengthOfValue(none));
    }
    counted += game;
    return static_cast<int64_t>(std::hash<std::string_view>()(counted));
}

} // namespace Vantor
