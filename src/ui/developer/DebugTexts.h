#pragma once

#include "core/utility/StringExt.h"

// Turns ids into captions for the developer's tools.
namespace Vantor {

// Underscores become blanks, and blanks at both ends go.
inline std::string Spaced(const std::string& id) {
    std::string text = Replaced(id, "_", " ");
    text.erase(0, text.find_first_not_of(' '));
    text.erase(text.find_last_not_of(' ') + 1);
    return text;
}

} // namespace Vantor
