#pragma once

#include "platform/math/Math.h"

#include <array>
#include <cstddef>
#include <cstdint>
#include <optional>
#include <utility>
#include <vector>

namespace Vantor::Platform {

// A texture atlas in main memory; the renderer keeps a copy on the graphics card. Its first texels are white.
class Sheet {
public:
    static constexpr int Side = 3072; // texels; the first row is the lowest

    explicit Sheet(int channels) : _channels(channels) { Clear(); }

    int Channels() const { return _channels; } // 4: red, green, blue, alpha; 1: distance fields

    struct Place {
        int X = 0, Y = 0;
    };

    std::optional<Place> Take(int width, int height); // empty if the sheet is full
    void Clear(); // all places are free again
    uint8_t* At(int x, int y); // for writing; marks the row for upload
    const uint8_t* Pixels();

    // The rows written since the last call, end excluded.
    std::pair<int, int> TakeChangedRows() { return std::exchange(_changedRows, {Side, 0}); }

    static Rect Share(Place place, int width, int height); // in texture coordinates
    static constexpr Vector2 White{2.0f / Side, 2.0f / Side}; // a texel that only shows the tint

private:
    static constexpr int WhiteSide = 4, Gap = 1; // Gap keeps neighbours from bleeding into each other
    void Fill();

    int _channels;
    std::vector<uint8_t> _pixels; // allocated on the first write, so never in a headless run
    std::pair<int, int> _changedRows{Side, 0};
    std::array<int, Side> _heights; // how far each column is filled
};

Sheet& Pictures(); // the atlas of all sprites
Sheet& Glyphs(); // the atlas of all fonts' letters

// Glyphs are distance fields: 0.5 on the edge of a letter, 1 deep inside, 0 far outside.
inline constexpr float GlyphSize = 56, GlyphReach = 8; // texels: the font's size; from the edge to 0 and to 1

} // namespace Vantor::Platform
