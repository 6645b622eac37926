#pragma once

#include "platform/math/Math.h"
#include "platform/ui/RichText.h"

#include <array>
#include <climits>
#include <cstddef>
#include <string_view>
#include <vector>

namespace Vantor::Platform {

class Material;

// A vertex in the frame of a graphic's rectangle. Three make a triangle.
struct UiVertex {
    Vector2 Position;
    Color Tint;
    std::array<Vector2, 4> Uv;
    float Edge = 0, Softness = 0; // of letters, see DrawVertex
};

struct TextLook {
    Color Tint{1, 1, 1, 1};
    Vector2 Align{0.5f}; // within the rectangle: (0, 1) is the upper left corner
    Typeface Font = Typeface::Heavy;
    const SpriteList* Pictures = nullptr; // what its sprite tags show
    const Material* Strokes = nullptr; // of the family Text: its outline and shadow
    size_t End = SIZE_MAX; // the first letter that is not shown
};

void ShapeText(const std::vector<Letter>& letters, Rect place, float size, const TextLook& look, std::vector<UiVertex>& into);

// For texts in the world: around (0, 0), with the label's tags.
Vector2 MeasureText(std::string_view text, float size);
void ShapeText(std::string_view text, float size, Color tint, const Material* strokes, std::vector<UiVertex>& into);

} // namespace Vantor::Platform
