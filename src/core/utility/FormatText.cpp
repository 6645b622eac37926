/*
 * Checks the places 0 to 9 of a format text in order and reports the first mistake.
 */
#include "core/utility/FormatText.h"

#include "platform/base/Text.h"

namespace Vantor {

std::string FindFormatMistake(std::string_view text, int places, int needed) {
    constexpr int mostPlaces = 10;
    for (int place = 0; place < mostPlaces; ++place) {
        std::string opening = "{" + std::to_string(place);
        // The closing sign is part of the search, so that {10} does not count as place 1.
        bool isThere = text.contains(opening + "}") || text.contains(opening + ":");
        if (isThere && place >= places) return Format("\"{0}\" has the place {1}, which nothing fills", text, opening + "}");
        if (!isThere && place < needed) return Format("\"{0}\" lacks the place {1}", text, opening + "}");
    }
    return {};
}

} // namespace Vantor
