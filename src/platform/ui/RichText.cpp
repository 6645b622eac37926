/*
 * Turns tagged text into styled letters and breaks these into measured lines. ReadText offers each
 * bracketed piece to a TagReader and adds what that rejects as plain characters. A letter takes
 * its style from the tags open at the moment it is added, so later tags do not touch it, though
 * the next letter may still adjust its advance by kerning. BreakLines needs nothing but the
 * finished letters, whose advances already include size, boldness and kerning.
 */
#include "platform/ui/RichText.h"

#include "platform/base/Text.h"
#include "platform/look/Material.h"
#include "platform/math/HexColor.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <utility>

namespace Vantor::Platform {

namespace {

std::optional<Color> ColorOf(std::string_view value) {
    using Named = std::pair<std::string_view, std::string_view>;
    static constexpr Named Names[] = {{"black", "#000000"}, {"white", "#FFFFFF"}, {"red", "#FF0000"}, {"green", "#008000"},
        {"blue", "#0000FF"}, {"yellow", "#FFEB04"}, {"orange", "#FF8000"}, {"purple", "#A020F0"}};
    // Names must match exactly, in lower case. Anything else is tried as a hex color, and if that
    // fails too, the tag is shown as text.
    const auto* found = std::ranges::find(Names, value, &Named::first);
    return ReadHexColor(found == std::end(Names) ? value : found->second);
}

// A number and its unit: "", "%" or "em".
std::optional<std::pair<float, std::string_view>> MeasureOf(std::string_view value) {
    float number = 0;
    auto [end, error] = std::from_chars(value.data(), value.data() + value.size(), number);
    // Written as a negation so that it also rejects "nan", which from_chars accepts and which
    // fails any comparison.
    if (error != std::errc() || !(std::abs(number) < 10000)) return std::nullopt;
    std::string_view unit = value.substr(size_t(end - value.data()));
    return std::pair(number, unit);
}

// Applies tags to letters. Tags may overlap, so each kind has its own stack.
class TagReader {
public:
    // Keeps references to the pictures and the letters, so both must outlive the reader.
    TagReader(float size, Typeface typeface, const SpriteList& pictures, std::vector<Letter>& into)
        : _size(size), _typeface(typeface), _pictures(pictures), _letters(into) {}

    void Add(char32_t code) {
        Letter letter{.Code = code,
            .Size = Top(_sizes, _size),
            .Lift = Top(_lifts, 0.0f),
            .Tint = _colors.empty() ? std::nullopt : std::optional(_colors.back()),
            .IsBold = _bold > 0,
            .IsItalic = _italic > 0};
        Typeface typeface = letter.IsBold ? Typeface::Black : _typeface;
        Font& font = Font::Of(typeface);
        letter.Advance = font.Find(code).Advance * letter.Size;
        // Kerning changes the gap in front of the new letter, so it is added to the advance of the
        // one before. Letters of different size or boldness are not kerned, because a pair's value
        // holds within one font and size.
        if (Letter* before = _letters.empty() ? nullptr : &_letters.back();
            before && before->Size == letter.Size && before->IsBold == letter.IsBold)
            before->Advance += font.Kerning(before->Code, code) * letter.Size;
        _letters.push_back(letter);
    }

    bool Read(std::string_view tag) { // takes a tag without its brackets; false if it is unknown
        if (tag.starts_with('/')) return Close(tag.substr(1));
        size_t equals = tag.find('=');
        std::string_view name = tag.substr(0, equals), value = equals == tag.npos ? "" : tag.substr(equals + 1);
        // Counts open tags instead of setting a flag: in <b><b>x</b>y</b> the y is still bold. The
        // count is at least 1 here, so the result is true.
        if (name == "b" && value.empty()) return ++_bold;
        if (name == "i" && value.empty()) return ++_italic;
        if (name == "br" && value.empty()) {
            Add('\n');
            return true;
        }
        if (tag == "lt") {
            Add('<');
            return true;
        }
        if (name == "color") {
            auto color = ColorOf(value);
            if (color) _colors.push_back(*color);
            return color.has_value();
        }
        auto measure = MeasureOf(value);
        if (!measure) return false;
        auto [number, unit] = *measure;
        float size = Top(_sizes, _size);
        if (name == "size" && (unit.empty() || unit == "%")) {
            // A percentage refers to the size in effect, so nested ones multiply: 60% of 30 is 18,
            // and 50% inside it is 9.
            _sizes.push_back(unit.empty() ? number : size * number / 100);
            return true;
        }
        if (name == "voffset" && (unit.empty() || unit == "em")) {
            // An em is the size in effect at this tag: 0.5em at size 30 lifts by 15 units. A later
            // size tag does not change the lift.
            _lifts.push_back(unit.empty() ? number : size * number);
            return true;
        }
        return name == "sprite" && unit.empty() && AddPicture(int(number));
    }

private:
    static float Top(const std::vector<float>& stack, float otherwise) { return stack.empty() ? otherwise : stack.back(); }

    // A closing tag of a known kind is swallowed even if nothing is open. It undoes the latest
    // opening of its own kind, whatever other tags were opened since.
    bool Close(std::string_view name) {
        auto pop = [](auto& stack) {
            if (!stack.empty()) stack.pop_back();
            return true;
        };
        if (name == "color") return pop(_colors);
        if (name == "size") return pop(_sizes);
        if (name == "voffset") return pop(_lifts);
        if (name != "b" && name != "i") return false;
        int& open = name == "b" ? _bold : _italic;
        // Stops at 0, so that a stray closing tag does not cancel the next opening one.
        open = std::max(open - 1, 0);
        return true;
    }

    bool AddPicture(int number) {
        if (number < 0) return false;
        // Adds a letter with code 0 first, so that the picture gets size, lift and tint like any
        // letter. BreakLines treats it as part of a word.
        Add(0);
        Letter& letter = _letters.back();
        letter.Picture = number;
        const Sprite* picture = size_t(number) < _pictures.size() ? _pictures[size_t(number)].get() : nullptr;
        // As high as the text size, with its proportions kept: 64 by 32 pixels at size 20 take 40
        // units. A number beyond the list, or a picture without height, takes a square.
        letter.Advance = letter.Size * (picture && picture->PixelSize.y > 0 ? picture->PixelSize.x / picture->PixelSize.y : 1);
        return true;
    }

    float _size;
    Typeface _typeface;
    const SpriteList& _pictures;
    std::vector<Letter>& _letters;
    std::vector<Color> _colors;
    std::vector<float> _sizes, _lifts;
    int _bold = 0, _italic = 0;
};

} // namespace

void ReadText(std::string_view text, float size, Typeface typeface, const SpriteList& pictures, std::vector<Letter>& into) {
    constexpr size_t LongestTag = 32;
    into.clear();
    TagReader reader(size, typeface, pictures, into);
    for (size_t at = 0; at < text.size();) {
        if (text[at] == '<') {
            // The closing bracket must be among the 32 characters that start at the opening one.
            // This also keeps a lone bracket from searching the whole text.
            size_t end = text.substr(0, at + LongestTag).find('>', at);
            if (end != text.npos && reader.Read(text.substr(at + 1, end - at - 1))) {
                at = end + 1;
                continue;
            }
        }
        // A rejected bracket is added alone and reading goes on right behind it. In "3 < 5 <b>"
        // the first one is shown, and the tag after it still works. TakeCharacter moves the index
        // on.
        reader.Add(TakeCharacter(text, at));
    }
}

std::string Literal(std::string_view text) {
    std::string escaped;
    // Escaping the opening bracket is enough, because a closing one means nothing alone: "a<b>"
    // becomes "a<lt>b>", which Read turns back.
    for (char byte : text) escaped += byte == '<' ? std::string_view("<lt>") : std::string_view(&byte, 1);
    return escaped;
}

bool CanShow(std::string_view text) {
    for (size_t at = 0; at < text.size();)
        if (!Font::Of(Typeface::Heavy).Has(TakeCharacter(text, at))) return false;
    return true;
}

// Returns the width of the widest line and the sum of the line heights; without letters there are
// no lines and both are 0.
Vector2 BreakLines(const std::vector<Letter>& letters, float width, float size, std::vector<TextLine>& into) {
    constexpr float Rounding = 0.01f; // so that a text fits into its own measured width
    constexpr size_t None = ~size_t{};
    into.clear();
    Vector2 whole;
    const Font& font = Font::Of(Typeface::Heavy);
    size_t next = 0;
    while (next <= letters.size() && !letters.empty()) { // a break at the very end leaves an empty line
        TextLine line{.First = next, .End = letters.size()};
        size_t blank = None;
        float blankAt = 0, x = 0;
        // One past the last valid start, which ends the outer loop unless a break below sets an
        // earlier one.
        next = letters.size() + 1;
        for (size_t i = line.First; i < letters.size(); ++i) {
            const Letter& letter = letters[i];
            if (letter.Code == '\n') {
                line.End = i;
                next = i + 1;
                break;
            }
            if (letter.Code == ' ') {
                // Remembers the width before the first blank of a run, so that blanks at a break
                // do not count. A blank never causes a break itself.
                if (blank == None || blank + 1 != i) blankAt = x;
                // With a width of 100, letters of 20 and blanks of 10, "aa bb cc" breaks when the
                // first c would reach 120. The line goes back to the second blank with a width of
                // 90, and the next one starts at that c. A word without a usable blank before it
                // runs over the width.
                blank = i;
            } else if (width > 0 && x + letter.Advance > width + Rounding && blank != None && blank > line.First) {
                line.End = blank;
                x = blankAt;
                next = blank + 1;
                break;
            }
            x += letter.Advance;
        }
        line.Width = x;
        for (size_t i = line.First; i < line.End; ++i) {
            line.Ascent = std::max(line.Ascent, letters[i].Size * font.Ascent() + letters[i].Lift);
            line.Height = std::max(line.Height, letters[i].Size * font.LineHeight());
        }
        // An empty line has no letters to measure, so it takes its height from the text's basic
        // size.
        if (line.First == line.End) line.Height = size * font.LineHeight();
        whole = {std::max(whole.x, line.Width), whole.y + line.Height};
        into.push_back(line);
    }
    return whole;
}

} // namespace Vantor::Platform
