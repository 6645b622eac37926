#pragma once

#include <string>
#include <string_view>

// Turns ids into captions for the developer's tools.
namespace Vantor {

inline std::string Replaced(std::string text, std::string_view part, std::string_view with) {
    for (size_t at = 0; (at = text.find(part, at)) != text.npos; at += with.size()) text.replace(at, part.size(), with);
    return text;
}

// Underscores become blanks, and blanks at both ends go.
inline std::string Spaced(const std::string& id) {
    std::string text = Replaced(id, "_", " ");
    text.erase(0, text.find_first_not_of(' '));
    text.erase(text.find_last_not_of(' ') + 1);
    return text;
}

} // namespace Vantor
