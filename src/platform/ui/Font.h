#pragma once

#include "platform/math/Math.h"

#include <array>
#include <cstddef>
#include <cstdint>
#include <unordered_map>
#include <vector>

namespace Vantor::Platform {

enum class Typeface : uint8_t { Heavy, Black };

// One letter. Lengths are shares of the font's size, places lead from the pen.
struct Glyph {
    float Advance = 0;
    Rect Box; // of its distance field, which reaches beyond the letter
    Rect InSheet;
    bool IsPainted = false;
};

// A font's measures, read from its file, and its letters in the sheet of glyphs, each painted when it is first drawn.
class Font {
public:
    static Font& Of(Typeface typeface);
    explicit Font(const char* file); // without that file its letters are boxes

    bool Has(char32_t letter) const;
    const Glyph& Find(char32_t letter);
    const Glyph& Painted(char32_t letter);
    static void PaintNext(); // one of the plain letters that nobody has needed yet: painting takes some milliseconds, and not in mid-play

    float Kerning(char32_t left, char32_t right) const { // how much closer the two stand; a share of the size
        return left < Kerned && right < Kerned ? _kerning[left * Kerned + right] : 0;
    }

    float Ascent() const { return _ascent; }

    float LineHeight() const { return _lineHeight; }

private:
    Glyph Measure(char32_t letter) const;
    void Paint(char32_t letter, Glyph& glyph) const;

    static constexpr size_t Kerned = 128; // plain letters

    void* _face = nullptr; // FreeType's
    float _ascent = 0, _lineHeight = 1;
    std::array<Glyph, 384> _common; // Latin with its accents
    std::unordered_map<char32_t, Glyph> _others;
    std::vector<float> _kerning;
};

} // namespace Vantor::Platform
