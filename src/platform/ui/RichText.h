#pragma once

#include "platform/math/Math.h"
#include "platform/ui/Font.h"

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace Vantor::Platform {

struct Sprite;
using SpriteList = std::vector<std::shared_ptr<const Sprite>>;

// One letter or picture of a text, styled by its tags.
struct Letter {
    char32_t Code = 0; // '\n' ends a line
    int Picture = -1; // an index into the label's pictures, shown instead of a letter
    float Size = 0, Lift = 0; // units
    std::optional<Color> Tint; // empty: the label's color
    bool IsBold = false, IsItalic = false;
    float Advance = 0; // units
};

struct TextLine {
    size_t First = 0, End = 0; // letter indexes, without trailing blanks
    float Width = 0, Ascent = 0, Height = 0;
};

// Parses a text with tags. Closed by </name>: color=#rrggbb, #rrggbbaa or a name; size=30 or 60%; voffset=0.5em or units; b; i. Alone: br,
// lt, sprite=2. Tags may overlap and stay open. An unknown tag is shown as text.
void ReadText(std::string_view text, float size, Typeface typeface, const SpriteList& pictures, std::vector<Letter>& into);

// Escapes tags. Text from outside (a name, cloud data) must pass through this before it goes into a label.
std::string Literal(std::string_view text);
bool CanShow(std::string_view text); // whether the font has all its letters

// Breaks lines at newlines, and at the last blank that fits the width. A width of 0 turns wrapping off.
Vector2 BreakLines(const std::vector<Letter>& letters, float width, float size, std::vector<TextLine>& into);

} // namespace Vantor::Platform
