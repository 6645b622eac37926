#pragma once

#include <algorithm>
#include <cstdint>
#include <optional>
#include <span>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

namespace Vantor::Platform {

template <class E> inline constexpr int EnumEnd = 256; // specialised for enums with higher numbers

namespace Enums {

template <class E, E... Values> constexpr std::string_view ListNames() { return __PRETTY_FUNCTION__; }

// "... [E = Gang, Values = <(Gang)-1, Gang::Razors, Gang::Moretti, (Gang)2, ...>]": numbers and names, from `first` on.
std::vector<std::pair<int64_t, std::string_view>> SplitNames(std::string_view list, int first);

} // namespace Enums

// Every member with its name, by number. One below zero is as far as it goes down.
template <class E> std::span<const std::pair<E, std::string_view>> MembersOf() {
    static const auto members = []<int... I>(std::integer_sequence<int, I...>) {
        constexpr int First = std::is_signed_v<std::underlying_type_t<E>> ? -1 : 0;
        std::vector<std::pair<E, std::string_view>> found;
        for (auto [number, name] : Enums::SplitNames(Enums::ListNames<E, static_cast<E>(I + First)...>(), First))
            found.emplace_back(static_cast<E>(number), name);
        return found;
    }(std::make_integer_sequence<int, EnumEnd<E>>());
    return members;
}

// Empty: no member has that number.
template <class E> std::string_view NameOf(E value) {
    auto members = MembersOf<E>();
    auto found = std::ranges::lower_bound(members, value, {}, [](const auto& member) { return member.first; });
    return found != members.end() && found->first == value ? found->second : std::string_view();
}

template <class E> std::optional<E> ValueOf(std::string_view name) {
    for (const auto& [value, its] : MembersOf<E>())
        if (its == name) return value;
    return std::nullopt;
}

} // namespace Vantor::Platform
