#pragma once

#include <concepts>
#include <cstddef>
#include <cstdint>
#include <initializer_list>
#include <span>
#include <string>
#include <string_view>
#include <variant>

namespace Vantor::Platform {

class Argument {
public: // any number, text, bool or name of an enum
    template <class T> Argument(const T& value) : value(Keep(value)) {}

private:
    using Value = std::variant<int64_t, double, float, bool, std::string_view>;
    Value value;

    template <class T> static Value Keep(const T& v) {
        if constexpr (std::same_as<T, bool> || std::floating_point<T>)
            return v;
        else if constexpr (std::integral<T>)
            return int64_t(v);
        else
            return std::string_view(v);
    }
};

std::string FormatAll(std::string_view pattern, std::span<const Argument> arguments);

template <class... A> std::string Format(std::string_view pattern, const A&... arguments) {
    return FormatAll(pattern, std::initializer_list<Argument>{arguments...});
}

template <class T> std::string ToText(const T& value) { return Format("{0}", value); }

size_t CountCharacters(std::string_view utf8);
std::string_view FirstCharacters(std::string_view utf8, size_t count);

} // namespace Vantor::Platform
