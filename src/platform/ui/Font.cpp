/*
 * Reads two fonts through FreeType and paints their letters as distance fields into the shared
 * glyph sheet. The constructor measures the common letters and the kerning, and Find measures
 * others when first asked. Painting waits until Painted or PaintNext needs a letter. Without a
 * font file, the face stays null and letters become boxes.
 */
#include "platform/ui/Font.h"

#include "platform/base/Log.h"
#include "platform/data/Files.h"
#include "platform/ui/Sheet.h"

#include <algorithm>

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_MODULE_H

namespace Vantor::Platform {

static FT_Face FaceOf(void* face) { return static_cast<FT_Face>(face); }

// Counts as painted, so Paint is not called without a face. Its place in the sheet has no size, so
// the whole box samples one point.
static const Glyph Box{.Advance = 0.6f, .Box = {{0.05f, 0}, {0.5f, 0.7f}}, .InSheet = {Sheet::White, {}}, .IsPainted = true};

static FT_Library FontLibrary() {
    static FT_Library library = [] {
        FT_Library made = nullptr;
        if (FT_Init_FreeType(&made)) throw InvalidOperation("The font library does not start");
        FT_UInt reach = FT_UInt(GlyphReach);
        FT_Property_Set(made, "bsdf", "spread", &reach); // makes distance fields from bitmaps, three times as fast as from outlines
        return made;
    }();
    return library;
}

Font& Font::Of(Typeface typeface) {
    static Font heavy(Files::Shipped() / "fonts/Lato-Heavy.ttf"), black(Files::Shipped() / "fonts/Lato-Black.ttf");
    return typeface == Typeface::Black ? black : heavy;
}

Font::Font(const std::filesystem::path& file) {
    _kerning.resize(Kerned * Kerned);
    FT_Face face = nullptr;
    if (FT_New_Face(FontLibrary(), file.c_str(), 0, &face)) {
        LogError("No font at " + file.string());
        _ascent = 0.8f;
        _common.fill(Box);
        return;
    }
    FT_Set_Pixel_Sizes(face, 0, FT_UInt(GlyphSize));
    // Must be set before the loop below, because Measure returns boxes while it is null.
    _face = face;
    auto unit = float(face->units_per_EM);
    _ascent = float(face->ascender) / unit;
    // The descender is negative below the baseline: 1600 and -400 of 2000 units give a line height
    // of 1.
    _lineHeight = float(face->ascender - face->descender) / unit;
    for (char32_t letter = 0; letter < _common.size(); ++letter) _common[letter] = Measure(letter);

    // The index is left * 128 + right, as in Kerning(): 'A' (65) and 'V' (86) are at 8406. Missing
    // letters and failed lookups leave 0.
    for (size_t i = 0; i < _kerning.size(); ++i) {
        FT_Vector closer;
        FT_UInt left = FT_Get_Char_Index(face, i / Kerned), right = FT_Get_Char_Index(face, i % Kerned);
        if (left && right && !FT_Get_Kerning(face, left, right, FT_KERNING_UNSCALED, &closer)) _kerning[i] = float(closer.x) / unit;
    }
}

bool Font::Has(char32_t letter) const { return letter >= ' ' && (!_face || FT_Get_Char_Index(FaceOf(_face), letter) != 0); }

const Glyph& Font::Find(char32_t letter) {
    if (letter < _common.size()) return _common[letter];
    auto found = _others.find(letter);
    // References to map elements survive later insertions, so callers may keep the glyph.
    return found != _others.end() ? found->second : _others.emplace(letter, Measure(letter)).first->second;
}

const Glyph& Font::Painted(char32_t letter) {
    auto& glyph = const_cast<Glyph&>(Find(letter));
    if (!glyph.IsPainted) Paint(letter, glyph);
    return glyph;
}

void Font::PaintNext() {
    static char32_t next = '!';
    // Each call paints one letter in both fonts; after '~' the calls do nothing.
    if (next > '~') return;
    Of(Typeface::Heavy).Painted(next);
    Of(Typeface::Black).Painted(next++);
}

Glyph Font::Measure(char32_t letter) const {
    FT_Face face = FaceOf(_face);
    if (!face) return Box;
    if (letter < ' ' || FT_Load_Char(face, letter, FT_LOAD_NO_SCALE)) return {};
    return {.Advance = float(face->glyph->metrics.horiAdvance) / float(face->units_per_EM)};
}

void Font::Paint(char32_t letter, Glyph& glyph) const {
    // Set before anything can fail, so that a space, a broken letter or a full sheet is not tried
    // again at each use. Such a glyph keeps its advance and an empty box.
    glyph.IsPainted = true;
    FT_Face face = FaceOf(_face);
    if (FT_Load_Char(face, letter, FT_LOAD_NO_HINTING) || face->glyph->outline.n_points == 0) return;
    // The first call makes a bitmap, from which the second makes the distance field. Without it,
    // FreeType would work from the outline, with a renderer whose spread is not set here.
    if (FT_Render_Glyph(face->glyph, FT_RENDER_MODE_NORMAL) || FT_Render_Glyph(face->glyph, FT_RENDER_MODE_SDF)) return;
    const FT_Bitmap& bitmap = face->glyph->bitmap;
    int width = int(bitmap.width), height = int(bitmap.rows);
    auto place = Glyphs().Take(width, height);
    if (!place) return LogError("The sheet of glyphs is full");
    // Turns the rows over, as FreeType's begin at the top: with a height of 10, row 0 of the sheet
    // gets row 9.
    for (int y = 0; y < height; ++y)
        std::copy_n(bitmap.buffer + (height - 1 - y) * bitmap.pitch, width, Glyphs().At(place->X, place->Y + y));
    glyph.InSheet = Sheet::Share(*place, width, height);
    // bitmap_top is the height of the top edge above the baseline, so a top of 40 and a height of
    // 50 put the lower edge at -10 pixels.
    glyph.Box = {Vector2(float(face->glyph->bitmap_left), float(face->glyph->bitmap_top - height)) / GlyphSize,
        Vector2(float(width), float(height)) / GlyphSize};
}

} // namespace Vantor::Platform
