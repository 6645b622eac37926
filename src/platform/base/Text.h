#pragma once

#include <concepts>
#include <cstddef>
#include <cstdint>
#include <initializer_list>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <variant>

namespace Vantor::Platform {

template <class E> std::string_view NameOf(E value); // defined in data/Enums.h

// One argument of Format: a number, text, bool or enum. Valid only during the call that it is made for.
class Argument {
public:
    using Kind = std::variant<int64_t, double, float, bool, std::string_view>;

    template <class T> Argument(const T& value) : Value(Keep(value)) {}

    const Kind Value;

private:
    template <class T> static Kind Keep(const T& value) {
        if constexpr (std::same_as<T, bool> || std::floating_point<T>)
            return value;
        else if constexpr (std::integral<T>)
            return static_cast<int64_t>(value);
        else if constexpr (std::is_enum_v<T>)
            return NameOf(value);
        else
            return std::string_view(value);
    }
};

// Placeholders: {0}, {0:00}, {0:##} (empty for 0), {0:0.0#}, {0:D5}, {0:F1}; halves round away from zero. A placeholder without an
// argument is left as it is, because patterns come from content.
std::string FormatAll(std::string_view pattern, std::span<const Argument> arguments);

template <class... A> std::string Format(std::string_view pattern, const A&... arguments) {
    return FormatAll(pattern, std::initializer_list<Argument>{arguments...});
}

template <class T> std::string ToText(const T& value) { return Format("{0}", value); }

// The shortest text that reads back as the same number, with a point in every locale: 0.1, 3, 1E-05.
std::string NumberText(float value);
std::string NumberText(double value);

// The T of a template function, from its __PRETTY_FUNCTION__: "... [T = Vantor::Car]" gives "Vantor::Car".
std::string TypeNameIn(std::string_view function);

std::string UpperCased(std::string_view text); // ASCII letters only

// These count UTF-8 characters, not bytes.
size_t CountCharacters(std::string_view utf8);
std::string_view FirstCharacters(std::string_view utf8, size_t count);
void AppendCharacter(std::string& utf8, char32_t character);
char32_t TakeCharacter(std::string_view utf8, size_t& at); // the next one; an invalid byte is returned as it is

} // namespace Vantor::Platform
