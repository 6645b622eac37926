#include "core/utility/StringExt.h"

namespace Vantor {

std::string CleanZWSP(std::string input) { return Replaced(std::move(input), "\u200B", ""); }

std::string Replaced(std::string text, std::string_view part, std::string_view with) {
    for (size_t at = 0; (at = text.find(part, at)) != text.npos; at += with.size()) text.replace(at, part.size(), with);
    return text;
}

} // namespace Vantor
