#pragma once

#include <charconv>
#include <optional>
#include <string_view>

namespace Vantor::Platform {

// Empty unless the whole text is a number that fits an N.
template <class N> std::optional<N> TryParse(std::string_view text) {
    N number{};
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (error != std::errc() || end != text.data() + text.size()) return std::nullopt;
    return number;
}

} // namespace Vantor::Platform
