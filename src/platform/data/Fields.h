#pragma once

#include <array>
#include <concepts>
#include <cstddef>
#include <span>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

namespace Vantor::Platform {

// Reflection for plain structs: gets the names and order of their fields from the compiler. A struct may have up to 40 fields and no base
// with fields; a field's type must not be constructible from any type at all.
namespace Fields {

template <class Of> struct Anything {
    template <class T>
        requires(!std::derived_from<Of, T>)
    operator T() const {
        std::unreachable(); // never called
    }
};

template <class T, bool HasBase, size_t... I> consteval bool CanBeMadeOf(std::index_sequence<I...>) {
    if constexpr (HasBase) // an empty base takes the first place and wants its own braces
        return requires { T{{}, (static_cast<void>(I), Anything<T>())...}; };
    else
        return requires { T{(static_cast<void>(I), Anything<T>())...}; };
}

inline constexpr size_t Most = 40;

template <class T, bool HasBase, size_t AtLeast = 0, size_t TooMany = Most + 2> consteval size_t Search() {
    constexpr size_t Middle = (AtLeast + TooMany) / 2;
    if constexpr (Middle == AtLeast)
        return AtLeast;
    else if constexpr (CanBeMadeOf<T, HasBase>(std::make_index_sequence<Middle>()))
        return Search<T, HasBase, Middle, TooMany>();
    else
        return Search<T, HasBase, AtLeast, Middle>();
}

template <class T> inline constexpr size_t Count = Search<T, !CanBeMadeOf<T, false>(std::index_sequence<0>())>();

// clang-format off
#define FIELDS_1 f1
#define FIELDS_2 FIELDS_1, f2
#define FIELDS_3 FIELDS_2, f3
#define FIELDS_4 FIELDS_3, f4
#define FIELDS_5 FIELDS_4, f5
#define FIELDS_6 FIELDS_5, f6
#define FIELDS_7 FIELDS_6, f7
#define FIELDS_8 FIELDS_7, f8
#define FIELDS_9 FIELDS_8, f9
#define FIELDS_10 FIELDS_9, f10
#define FIELDS_11 FIELDS_10, f11
#define FIELDS_12 FIELDS_11, f12
#define FIELDS_13 FIELDS_12, f13
#define FIELDS_14 FIELDS_13, f14
#define FIELDS_15 FIELDS_14, f15
#define FIELDS_16 FIELDS_15, f16
#define FIELDS_17 FIELDS_16, f17
#define FIELDS_18 FIELDS_17, f18
#define FIELDS_19 FIELDS_18, f19
#define FIELDS_20 FIELDS_19, f20
#define FIELDS_21 FIELDS_20, f21
#define FIELDS_22 FIELDS_21, f22
#define FIELDS_23 FIELDS_22, f23
#define FIELDS_24 FIELDS_23, f24
#define FIELDS_25 FIELDS_24, f25
#define FIELDS_26 FIELDS_25, f26
#define FIELDS_27 FIELDS_26, f27
#define FIELDS_28 FIELDS_27, f28
#define FIELDS_29 FIELDS_28, f29
#define FIELDS_30 FIELDS_29, f30
#define FIELDS_31 FIELDS_30, f31
#define FIELDS_32 FIELDS_31, f32
#define FIELDS_33 FIELDS_32, f33
#define FIELDS_34 FIELDS_33, f34
#define FIELDS_35 FIELDS_34, f35
#define FIELDS_36 FIELDS_35, f36
#define FIELDS_37 FIELDS_36, f37
#define FIELDS_38 FIELDS_37, f38
#define FIELDS_39 FIELDS_38, f39
#define FIELDS_40 FIELDS_39, f40
// clang-format on

// Calls use(field, field, ...).
template <class T, class F> constexpr decltype(auto) Spread(T& record, F&& use) {
    constexpr size_t Number = Count<std::remove_const_t<T>>;
    static_assert(Number <= Most, "this struct has too many fields: group some of them");
    // clang-format off
#define FIELDS(n) else if constexpr (Number == n) { auto& [FIELDS_##n] = record; return use(FIELDS_##n); }
    if constexpr (Number == 0) return use();
    FIELDS(1) FIELDS(2) FIELDS(3) FIELDS(4) FIELDS(5) FIELDS(6) FIELDS(7) FIELDS(8) FIELDS(9) FIELDS(10)
    FIELDS(11) FIELDS(12) FIELDS(13) FIELDS(14) FIELDS(15) FIELDS(16) FIELDS(17) FIELDS(18) FIELDS(19) FIELDS(20)
    FIELDS(21) FIELDS(22) FIELDS(23) FIELDS(24) FIELDS(25) FIELDS(26) FIELDS(27) FIELDS(28) FIELDS(29) FIELDS(30)
    FIELDS(31) FIELDS(32) FIELDS(33) FIELDS(34) FIELDS(35) FIELDS(36) FIELDS(37) FIELDS(38) FIELDS(39) FIELDS(40)
#undef FIELDS
    // clang-format on
}

// Storage for a T that is never constructed; only the addresses of its fields are used.
template <class T> union Empty {
    char Nothing;
    T Thing;

    constexpr Empty() : Nothing(0) {}

    constexpr ~Empty() {}
};
template <class T> inline constexpr Empty<T> Example;

template <class... V> struct Listed {
    std::array<const void*, sizeof...(V)> Places; // inside the example
};
template <class T> inline constexpr auto All = Spread(Example<T>.Thing,
    [](auto&... fields) { return Listed<std::remove_const_t<std::remove_reference_t<decltype(fields)>>...>{{&fields...}}; });

template <const void*... Fields> constexpr std::string_view ListNames() { return __PRETTY_FUNCTION__; }

// "... [Fields = <&Example.Thing.Id, &Example.Thing.Title>]"
template <class T> constexpr std::string_view NamesAsWritten() {
    return []<size_t... I>(std::index_sequence<I...>) { return ListNames<All<T>.Places[I]...>(); }(std::make_index_sequence<Count<T>>());
}

std::vector<std::string_view> SplitNames(std::string_view written);

template <class T> const std::vector<std::string_view>& Names() {
    static const std::vector<std::string_view> names = SplitNames(NamesAsWritten<T>());
    return names;
}

} // namespace Fields

// Calls visit(key, field) for each one, in declared order.
template <class T, class F> void ForEachField(T& record, F&& visit) {
    Fields::Spread(record, [&](auto&... fields) {
        [[maybe_unused]] const std::string_view* name = Fields::Names<std::remove_const_t<T>>().data();
        (visit(*name++, fields), ...);
    });
}

} // namespace Vantor::Platform
