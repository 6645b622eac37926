#pragma once

#include "platform/data/Type.h"

#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <variant>

namespace Vantor::Platform {

using Fact = std::variant<bool, double, std::string>; // a truth, a number, a text or the name of an enum's member

std::optional<Fact> FactIn(const Type& type, const void* thing, std::string_view path);

// What stands at a path through described things: "GameState.PlayerState.PlayerName", "Resources.Dollar", "Slots.0.Id". A list or map
// itself gives its length. None: the path leads nowhere.
template <class T> std::optional<Fact> FactOf(const T& root, std::string_view path) {
    if constexpr (std::is_polymorphic_v<T>)
        return FactIn(TypeOf(root), dynamic_cast<const void*>(&root), path);
    else
        return FactIn(TypeOf<T>(), &root, path);
}

} // namespace Vantor::Platform
