#pragma once

#include "platform/base/Parse.h"
#include "platform/base/Text.h"

#include <functional>
#include <optional>
#include <ranges>
#include <string>
#include <string_view>

namespace Vantor {

std::string CleanZWSP(std::string input); // without the zero-width spaces that text fields add

inline std::string_view TrimLength(std::string_view value, size_t maxLength) { return Platform::FirstCharacters(value, maxLength); }

inline std::string Replaced(std::string text, std::string_view part, std::string_view with) { // everywhere in the text
    for (size_t at = 0; (at = text.find(part, at)) != text.npos; at += with.size()) text.replace(at, part.size(), with);
    return text;
}

template <std::ranges::input_range List, class M = std::identity>
std::string Join(List&& list, std::string_view separator, M member = {}) { // "1, 2, 3"
    std::string text;
    for (const auto& item : list) {
        if (!text.empty()) text += separator;
        text += Platform::ToText(std::invoke(member, item));
    }
    return text;
}

// Parses a number, "True" or "False", or a text. Empty if the input is not a T.
template <class T> std::optional<T> TryConvert(std::string_view input) {
    if constexpr (std::same_as<T, std::string>) {
        return std::string(input);
    } else if constexpr (std::same_as<T, bool>) {
        if (input == "True" || input == "true") return true;
        if (input == "False" || input == "false") return false;
        return {};
    } else {
        return Platform::TryParse<T>(input);
    }
}

} // namespace Vantor
