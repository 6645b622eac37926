#pragma once

#include "platform/math/Math.h"

#include <array>
#include <cstddef>
#include <cstdint>
#include <filesystem>
#include <unordered_map>
#include <vector>

namespace Vantor::Platform {

enum class Typeface : uint8_t { Heavy, Black };

// One letter of a font. Lengths are shares of the font size; positions are relative to the pen.
struct Glyph {
    float Advance = 0;
    Rect Box; // of its distance field, which reaches beyond the letter
    Rect InSheet;
    bool IsPainted = false;
};

// A font's metrics, read from its file, and its glyphs, each painted into the glyph sheet on first use.
class Font {
public:
    static Font& Of(Typeface typeface);
    explicit Font(const std::filesystem::path& file); // if the file is missing, letters are drawn as boxes

    bool Has(char32_t letter) const;
    const Glyph& Find(char32_t letter);
    const Glyph& Painted(char32_t letter);
    static void PaintNext(); // paints one common glyph in advance: painting takes milliseconds, which would show during play

    float Kerning(char32_t left, char32_t right) const { // how much closer the two stand; a share of the size
        return left < Kerned && right < Kerned ? _kerning[left * Kerned + right] : 0;
    }

    float Ascent() const { return _ascent; }

    float LineHeight() const { return _lineHeight; }

private:
    Glyph Measure(char32_t letter) const;
    void Paint(char32_t letter, Glyph& glyph) const;

    static constexpr size_t Kerned = 128; // only ASCII is kerned

    void* _face = nullptr; // FreeType's
    float _ascent = 0, _lineHeight = 1;
    std::array<Glyph, 384> _common; // Latin with its accents
    std::unordered_map<char32_t, Glyph> _others;
    std::vector<float> _kerning;
};

} // namespace Vantor::Platform
