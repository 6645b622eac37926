#include "core/utility/StringExt.h"

namespace Vantor {

std::string CleanZWSP(std::string input) {
    constexpr std::string_view Space = "\u200B";
    for (size_t place = 0; (place = input.find(Space, place)) != input.npos;) input.erase(place, Space.size());
    return input;
}

} // namespace Vantor
