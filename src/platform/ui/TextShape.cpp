/*
 * Turns letters into triangles, six vertices for each visible letter or picture. The shaper breaks
 * the text into lines once, then goes over them again for each layer, from back to front: shadow,
 * outline, face. The functions for plain strings parse the text first and then take the same path.
 */
#include "platform/ui/TextShape.h"

#include "platform/look/Material.h"
#include "platform/ui/Sheet.h"

#include <algorithm>
#include <optional>

namespace Vantor::Platform {

namespace {

// One of the layers of a text: its shadow, its outline or its face.
struct Layer {
    std::optional<Color> Tint; // empty: each letter's own color
    Vector2 Offset; // shares of the font's size, like the next two
    float Wider = 0, Softer = 0;
};

// The line list is shared by all shapers and refilled by the constructor, so finish with one
// shaper before making the next.
class TextShaper {
public:
    TextShaper(const std::vector<Letter>& letters, Rect place, float size, const TextLook& look, std::vector<UiVertex>& into)
        : _letters(letters), _place(place), _look(look), _into(into) {
        _height = BreakLines(letters, place.Size.x, size, _lines).y;
    }

    void Add(const Layer& layer) {
        // The upper edge of the text block. In a place 100 high, a text of 40 aligned at 0.5
        // starts 30 below the top; at 1 it starts at the top.
        float top = _place.Min.y + _place.Size.y - (_place.Size.y - _height) * (1 - _look.Align.y);
        for (const TextLine& line : _lines) {
            Vector2 pen(_place.Min.x + (_place.Size.x - line.Width) * _look.Align.x, top - line.Ascent);
            top -= line.Height;
            // Lines are broken with all the letters, so the shown ones keep their places while End
            // grows.
            for (size_t i = line.First; i < std::min(line.End, _look.End); ++i) {
                AddLetter(_letters[i], pen + Vector2(0, _letters[i].Lift), layer);
                pen.x += _letters[i].Advance;
            }
        }
    }

private:
    void AddLetter(const Letter& letter, Vector2 pen, const Layer& layer) {
        // How much the field changes over one font size: 56 / 16 = 3.5. A layer that is 0.1 wider
        // thus moves the edge from 0.5 to 0.15.
        constexpr float FieldPerSize = GlyphSize / (2 * GlyphReach);
        if (letter.Picture >= 0) {
            // Pictures belong to the face alone, so they get neither shadow nor outline.
            if (!layer.Tint) AddPicture(letter, pen);
            return;
        }
        const Glyph& glyph = Font::Of(letter.IsBold ? Typeface::Black : _look.Font).Painted(letter.Code);
        // A glyph with an empty box needs no triangles; Add moves the pen on all the same.
        if (glyph.Box.Size.x == 0) return;
        UiVertex corner{.Tint = _look.Tint, .Edge = 0.5f - layer.Wider * FieldPerSize, .Softness = layer.Softer * FieldPerSize};
        if (layer.Tint || letter.Tint) {
            corner.Tint = layer.Tint ? *layer.Tint : *letter.Tint;
            // The text's own alpha applies to every layer, so a fading text takes its shadow and
            // outline along. A layer's tint goes before a letter's.
            corner.Tint.a *= _look.Tint.a;
        }
        Rect box{glyph.Box.Min * letter.Size, glyph.Box.Size * letter.Size};
        AddBox(corner, pen + layer.Offset * letter.Size, box, glyph.InSheet, letter.IsItalic);
    }

    void AddPicture(const Letter& letter, Vector2 pen) { // reaches a little below the baseline
        // An index beyond the list or an empty entry leaves a gap as wide as the letter's advance.
        bool isKnown = _look.Pictures && size_t(letter.Picture) < _look.Pictures->size();
        const Sprite* picture = isKnown ? (*_look.Pictures)[size_t(letter.Picture)].get() : nullptr;
        if (!picture) return;
        UiVertex corner{.Tint = Color{1, 1, 1, _look.Tint.a}};
        AddBox(corner, pen, {Vector2(0, -0.2f * letter.Size), Vector2(letter.Advance, letter.Size)}, picture->InSheet, false);
    }

    void AddBox(const UiVertex& corner, Vector2 pen, Rect box, Rect sheet, bool isItalic) {
        constexpr float Slant = 0.2f;
        auto at = [&](float right, float up) {
            UiVertex vertex = corner;
            vertex.Position = pen + box.Min + box.Size * Vector2(right, up);
            // Shears around the baseline: points above it move right, those below it left, and
            // those on it stay.
            if (isItalic) vertex.Position.x += Slant * (box.Min.y + up * box.Size.y);
            vertex.Uv[0] = sheet.Min + sheet.Size * Vector2(right, up);
            return vertex;
        };
        UiVertex lowerLeft = at(0, 0), upperRight = at(1, 1);
        // Two triangles that share the diagonal from lower left to upper right, both clockwise.
        for (const UiVertex& vertex : {lowerLeft, at(0, 1), upperRight, lowerLeft, upperRight, at(1, 0)}) _into.push_back(vertex);
    }

    const std::vector<Letter>& _letters;
    Rect _place;
    const TextLook& _look;
    std::vector<UiVertex>& _into;
    float _height = 0;
    static inline std::vector<TextLine> _lines;
};

} // namespace

void ShapeText(const std::vector<Letter>& letters, Rect place, float size, const TextLook& look, std::vector<UiVertex>& into) {
    TextShaper shaper(letters, place, size, look, into);
    if (look.Strokes) {
        const MaterialConfig& written = look.Strokes->Written;
        float width = written.Width.value_or(0);
        // The shadow is widened like the outline, or the outline would cover more of it.
        if (written.Shadow) shaper.Add({*written.Shadow, written.Offset, width, written.Softness});
        if (written.Second) shaper.Add({.Tint = *written.Second, .Wider = width});
    }
    shaper.Add({});
}

// The returned list is overwritten by the next call, so use it up before reading another text.
static const std::vector<Letter>& Read(std::string_view text, float size) {
    static std::vector<Letter> letters;
    ReadText(text, size, Typeface::Heavy, {}, letters);
    return letters;
}

Vector2 MeasureText(std::string_view text, float size) {
    static std::vector<TextLine> lines;
    // The same zero width as in the empty place that ShapeText passes below, so both break the
    // lines alike.
    return BreakLines(Read(text, size), 0, size, lines);
}

void ShapeText(std::string_view text, float size, Color tint, const Material* strokes, std::vector<UiVertex>& into) {
    ShapeText(Read(text, size), {}, size, {.Tint = tint, .Strokes = strokes}, into);
}

} // namespace Vantor::Platform
