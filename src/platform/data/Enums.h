#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <span>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

namespace Vantor::Platform {

// The names of an enum's members are looked for among the 64 numbers from each of these on. Specialise it for an enum with members
// elsewhere.
template <class E> inline constexpr std::array EnumStarts{std::is_signed_v<std::underlying_type_t<E>> ? -1 : 0};

namespace Enums {

struct Member {
    int64_t Number;
    std::string_view Name;
};

template <class E, E... Values> consteval std::string_view ListNames() { return __PRETTY_FUNCTION__; }

// "... [E = Gang, Values = <(Gang)-1, Gang::Razors, Gang::Moretti, (Gang)2, ...>]": numbers and names, from `first` on.
void AddNames(std::vector<Member>& members, std::string_view written, int first);

const Member* Find(const std::vector<Member>& members, int64_t number);
const Member* Find(const std::vector<Member>& members, std::string_view name);

template <class E, int First, int... I> consteval std::string_view ListNamesFrom(std::integer_sequence<int, I...>) {
    return ListNames<E, static_cast<E>(First + I)...>();
}

template <class E> const std::vector<Member>& List() {
    static const auto members = []<size_t... I>(std::index_sequence<I...>) {
        std::vector<Member> found;
        (AddNames(found, ListNamesFrom<E, EnumStarts<E>[I]>(std::make_integer_sequence<int, 64>()), EnumStarts<E>[I]), ...);
        return found;
    }(std::make_index_sequence<EnumStarts<E>.size()>());
    return members;
}

} // namespace Enums

// Every member with its name, by number.
template <class E> std::span<const std::pair<E, std::string_view>> MembersOf() {
    static const auto members = [] {
        std::vector<std::pair<E, std::string_view>> found;
        for (auto [number, name] : Enums::List<E>()) found.emplace_back(static_cast<E>(number), name);
        return found;
    }();
    return members;
}

// Empty if no member has that number.
template <class E> std::string_view NameOf(E value) {
    const Enums::Member* found = Enums::Find(Enums::List<E>(), static_cast<int64_t>(value));
    return found ? found->Name : std::string_view();
}

template <class E> std::optional<E> ValueOf(std::string_view name) {
    const Enums::Member* found = Enums::Find(Enums::List<E>(), name);
    return found ? std::optional(static_cast<E>(found->Number)) : std::nullopt;
}

} // namespace Vantor::Platform
