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

// One letter or picture of a text, as its tags want it.
struct Letter {
    char32_t Code = 0; // '\n' ends a line
    int Picture = -1; // of the label's list, in place of a letter
    float Size = 0, Lift = 0; // units
    std::optional<Color> Tint; // none: the label's
    bool IsBold = false, IsItalic = false;
    float Advance = 0; // units
};

struct TextLine {
    size_t First = 0, End = 0; // of the letters; the blanks at its end are not among them
    float Width = 0, Ascent = 0, Height = 0;
};

// Tags, closed by </name>: color=#rrggbb, #rrggbbaa or a name; size=30 or 60%; voffset=0.5em or units; b; i. Alone: br, lt, sprite=2.
// They may overlap and stay open. What is no known tag stays text.
void ReadText(std::string_view text, float size, Typeface typeface, const SpriteList& pictures, std::vector<Letter>& into);

// Text from outside (a name, cloud data) must pass through this before it goes into a label: it is then shown as it is, tags and all.
std::string Literal(std::string_view text);
bool CanShow(std::string_view text); // the font has all its letters

// Lines end at '\n', and at the last blank before the width is used up; 0: at '\n' alone.
Vector2 BreakLines(const std::vector<Letter>& letters, float width, float size, std::vector<TextLine>& into);

} // namespace Vantor::Platform
