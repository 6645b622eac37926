#pragma once

#include "platform/data/Type.h"

#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <variant>

namespace Vantor::Platform {

using Fact = std::variant<bool, double, std::string>; // a bool, a number, or a text, which may be an enum member's name

std::optional<Fact> FactIn(const Type& type, const void* thing, std::string_view path);

// Reads the value at a path of described fields: "GameState.PlayerState.PlayerName", "Resources.Dollar", "Slots.0.Id". A list or map gives
// its length. Empty if the path is invalid.
template <class T> std::optional<Fact> FactOf(const T& root, std::string_view path) {
    if constexpr (std::is_polymorphic_v<T>)
        return FactIn(TypeOf(root), dynamic_cast<const void*>(&root), path);
    else
        return FactIn(TypeOf<T>(), &root, path);
}

} // namespace Vantor::Platform
