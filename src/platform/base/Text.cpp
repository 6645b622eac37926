/*
 * Fills the placeholders of text patterns, writes numbers and walks through UTF-8 text. FormatAll
 * copies a pattern and gives what stands between braces to Fill, which picks the argument and
 * writes it plainly or in a shape. For a shape, the number is split into decimal digits and the
 * position of its point, then rounded, cut and padded as text. A placeholder that can't be filled
 * yields an empty optional, and its text is kept.
 */
#include "platform/base/Text.h"

#include "platform/base/Parse.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <optional>

namespace Vantor::Platform {

namespace {

template <class T> constexpr int SureDigits = std::same_as<T, float> ? 7 : 15; // the digits that the type always preserves
// With this many digits, every finite value reads back exactly.
template <class T> constexpr int AllDigits = std::same_as<T, float> ? 9 : 17;

std::string Written(int64_t value) {
    // The longest value, -9223372036854775808, takes exactly 20 characters.
    char text[20];
    return {text, std::to_chars(text, std::end(text), value).ptr};
}

template <class T> std::string Shortest(T value) {
    if (std::isnan(value)) return "NaN";
    if (std::isinf(value)) return value > 0 ? "Infinity" : "-Infinity";
    char text[40];
    char* end = nullptr;
    // For the double 0.1, 15 digits are enough. The sum 0.1 + 0.2 would become 0.3, which reads
    // back as another number, so it is written with 17 as 0.30000000000000004.
    for (int digits : {SureDigits<T>, AllDigits<T>}) {
        end = std::to_chars(text, std::end(text), value, std::chars_format::general, digits).ptr;
        T back = 0;
        std::from_chars(text, end, back);
        if (back == value) break;
    }
    std::replace(text, end, 'e', 'E');
    return {text, end};
}

std::string Plain(const Argument& argument) {
    return std::visit(
        [](auto value) -> std::string {
            using T = decltype(value);
            if constexpr (std::same_as<T, bool>)
                return value ? "True" : "False";
            else if constexpr (std::same_as<T, std::string_view>)
                return std::string(value);
            else if constexpr (std::same_as<T, int64_t>)
                return Written(value);
            else
                return Shortest(value);
        },
        argument.Value);
}

// A number written out: its digits, and how many of them stand before the point.
struct Digits {
    std::string Text;
    int Point;
    bool IsNegative;

    void Round(int places) {
        // Afterwards Text has exactly this many digits, or one more if a carry also moved Point,
        // so Shaped can cut it at Point.
        size_t kept = Point + places;
        if (Text.size() <= kept) {
            Text.append(kept - Text.size(), '0');
            return;
        }
        bool isUp = Text[kept] >= '5';
        Text.resize(kept);
        // A 9 turns to 0 and carries on to the left; any other digit takes the carry and ends the
        // loop.
        for (size_t i = kept; isUp && i-- > 0;) {
            isUp = Text[i] == '9';
            Text[i] = isUp ? '0' : static_cast<char>(Text[i] + 1);
        }
        // The carry went past the first digit: 9.99 with one place goes from "99" over "00" to
        // "100", and Point from 1 to 2, which reads 10.0.
        if (isUp) {
            Text.insert(Text.begin(), '1');
            ++Point;
        }
    }
};

template <class T> Digits DigitsOf(T value) {
    if constexpr (std::same_as<T, int64_t>) {
        std::string text = Written(value);
        // Removing the sign from the text also works for the lowest int64_t, which has no positive
        // counterpart.
        if (value < 0) text.erase(0, 1);
        return {text, static_cast<int>(text.size()), value < 0};
    } else {
        char text[40]; // 1.234567e+05
        // Limiting the digits hides the binary error: 2.675 is stored slightly too low, but is
        // written as 2.67500000000000 and so rounds to 2.68.
        const char* end = std::to_chars(text, std::end(text), std::abs(value), std::chars_format::scientific, SureDigits<T> - 1).ptr;
        const char* exponent = std::find<const char*>(text, end, 'e') + 1;
        int power = 0;
        // from_chars doesn't accept a plus sign, so it is skipped.
        std::from_chars(exponent + (*exponent == '+'), end, power);
        text[1] = text[0]; // overwrites the point
        Digits digits{std::string(text + 1, static_cast<size_t>(exponent - 2 - text)), power + 1, value < 0};
        // Point is used as a position in Text and can't be negative: 0.00123 has power -3 and
        // Point -2, so two zeros go in front and Point becomes 0.
        if (digits.Point < 0) {
            digits.Text.insert(0, -digits.Point, '0');
            digits.Point = 0;
        }
        return digits;
    }
}

struct Shape {
    int MinWhole = 1, MinPlaces = 0, MaxPlaces = 0;
};

// "D5", "F1", "00", "##", "0.0#"
std::optional<Shape> ReadShape(std::string_view text, bool isWhole) {
    if (text.starts_with('D') || text.starts_with('F')) {
        int count = TryParse<int>(text.substr(1)).value_or(-1);
        if (count < 0 || count > 99) return {};
        if (text[0] == 'F') return Shape{1, count, count};
        if (!isWhole) return {};
        return Shape{count, 0, 0};
    }
    // "0.0#" splits into "0" and "0#", which gives at least one whole digit, at least one place
    // and at most two.
    std::string_view whole = text.substr(0, text.find('.')), places = text.substr(std::min(text.size(), whole.size() + 1));
    if (text.empty() || text.find_first_not_of("0#.") != text.npos || places.contains('.')) return {};
    // Without a '0' no whole digit is required, so "##" writes nothing for 0. Likewise, below,
    // npos + 1 wraps to 0 places.
    size_t firstZero = std::min(whole.size(), whole.find('0'));
    return Shape{static_cast<int>(whole.size() - firstZero), static_cast<int>(places.rfind('0') + 1), static_cast<int>(places.size())};
}

template <class T> std::string Shaped(T value, Shape shape) {
    Digits digits = DigitsOf(value);
    digits.Round(shape.MaxPlaces);
    std::string whole = digits.Text.substr(0, digits.Point), places = digits.Text.substr(digits.Point);
    // A zero loses all its whole digits here, and MinWhole decides how many come back.
    whole.erase(0, std::min(whole.size(), whole.find_first_not_of('0')));
    while (static_cast<int>(places.size()) > shape.MinPlaces && places.back() == '0') places.pop_back();

    // Keeps the minus from a number that was rounded to zero: -0.04 in "0.0" gives 0.0.
    bool isZero = whole.empty() && places.find_first_not_of('0') == places.npos;
    if (static_cast<int>(whole.size()) < shape.MinWhole) whole.insert(0, shape.MinWhole - whole.size(), '0');
    return (digits.IsNegative && !isZero ? "-" : "") + whole + (places.empty() ? "" : "." + places);
}

// Formats one placeholder, given without its braces: "0" or "1:00".
std::optional<std::string> Fill(std::string_view field, std::span<const Argument> arguments) {
    size_t index = 0;
    auto [end, error] = std::from_chars(field.data(), field.data() + field.size(), index);
    if (error != std::errc() || index >= arguments.size()) return {};
    const Argument& argument = arguments[index];
    std::string_view rest = field.substr(end - field.data());
    if (rest.empty()) return Plain(argument);
    if (rest[0] != ':') return {};

    return std::visit(
        [&](auto value) -> std::optional<std::string> {
            using T = decltype(value);
            if constexpr (std::same_as<T, bool> || std::same_as<T, std::string_view>)
                return Plain(argument); // only numbers take a format
            else {
                // Infinity and NaN have no digits to shape.
                if constexpr (std::floating_point<T>)
                    if (!std::isfinite(value)) return Plain(argument);
                std::optional<Shape> shape = ReadShape(rest.substr(1), std::same_as<T, int64_t>);
                if (!shape) return {};
                return Shaped(value, *shape);
            }
        },
        argument.Value);
}

// In UTF-8 the later bytes of a character have the form 10xxxxxx.
bool IsCharacterStart(char byte) { return (byte & 0xC0) != 0x80; }

} // namespace

std::string FormatAll(std::string_view pattern, std::span<const Argument> arguments) {
    std::string result;
    while (!pattern.empty()) {
        size_t open = std::min(pattern.size(), pattern.find('{'));
        result += pattern.substr(0, open);
        pattern.remove_prefix(open);
        if (pattern.empty()) break;

        size_t close = pattern.find('}');
        std::optional<std::string> filled;
        if (close != pattern.npos) filled = Fill(pattern.substr(1, close - 1), arguments);
        // If nothing was filled, only the brace is copied and the search goes on right behind it,
        // so "{a {0}}" with 5 still becomes "{a 5}". Filled-in text isn't searched again.
        result += filled ? *filled : "{";
        pattern.remove_prefix(filled ? close + 1 : 1);
    }
    return result;
}

std::string NumberText(float value) { return Shortest(value); }

std::string NumberText(double value) { return Shortest(value); }

std::string TypeNameIn(std::string_view function) {
    size_t start = function.rfind("T = ");
    return std::string(start == function.npos ? function : function.substr(start + 4, function.size() - start - 5));
}

std::string UpperCased(std::string_view text) {
    std::string result(text);
    for (char& letter : result)
        if (letter >= 'a' && letter <= 'z') letter = char(letter - 'a' + 'A');
    return result;
}

size_t CountCharacters(std::string_view utf8) { return std::ranges::count_if(utf8, IsCharacterStart); }

std::string_view FirstCharacters(std::string_view utf8, size_t count) {
    for (size_t i = 0; i < utf8.size(); ++i) {
        // Cuts just before the character after the last wanted one, so none is split: two
        // characters of "aéb" are its first 3 bytes.
        if (IsCharacterStart(utf8[i]) && count-- == 0) return utf8.substr(0, i);
    }
    return utf8;
}

void AppendCharacter(std::string& utf8, char32_t character) {
    int more = character < 0x80 ? 0 : character < 0x800 ? 1 : character < 0x10000 ? 2 : 3;
    constexpr unsigned First[] = {0, 0xC0, 0xE0, 0xF0};
    // For é (0xE9), one byte follows: the first is 0xC0 | 3 = 0xC3, the second 0x80 | 0x29 = 0xA9.
    utf8 += char(First[more] | character >> (6 * more));
    while (more-- > 0) utf8 += char(0x80 | (character >> (6 * more) & 0x3F));
}

char32_t TakeCharacter(std::string_view utf8, size_t& at) {
    auto first = static_cast<unsigned char>(utf8[at++]);
    int more = first >= 0xF0 ? 3 : first >= 0xE0 ? 2 : first >= 0xC0 ? 1 : 0;
    // A stray later byte or a character cut off by the end counts as one byte, so the position
    // still advances. The caller must ensure that at is inside the text.
    if (more == 0 || at + size_t(more) > utf8.size()) return first;
    // Strips the length marker: 5 bits remain with one byte to follow, 4 with two, 3 with three.
    char32_t letter = first & (0x3Fu >> more);
    for (int i = 0; i < more; ++i) letter = letter << 6 | (static_cast<unsigned char>(utf8[at++]) & 0x3Fu);
    return letter;
}

} // namespace Vantor::Platform
