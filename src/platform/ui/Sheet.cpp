/*
 * Packs rectangles into square atlases by keeping a skyline: how far up each column of texels is
 * taken. Take hands out a place and raises the skyline, At gives the memory to write it, and
 * Pixels gives the whole sheet. The memory itself comes with the first At or Pixels.
 */
#include "platform/ui/Sheet.h"

#include <algorithm>

namespace Vantor::Platform {

Sheet& Pictures() {
    static Sheet sheet(4);
    return sheet;
}

Sheet& Glyphs() {
    static Sheet sheet(1);
    return sheet;
}

// Finds the lowest place that fits.
std::optional<Sheet::Place> Sheet::Take(int width, int height) {
    constexpr int Step = 4; // texels from one try to the next
    Place lowest{0, Side};
    for (int x = 0; x + width <= Side; x += Step) {
        auto column = _heights.begin() + x;
        int y = *std::max_element(column, column + width);
        // Strictly lower, so the leftmost of equally low places wins. On a cleared sheet a width
        // of 10 lands at x = 8, the first try past the five columns of the white block.
        if (y < lowest.Y) lowest = {x, y};
    }
    if (lowest.Y + height > Side) return std::nullopt;
    std::fill_n(_heights.begin() + lowest.X, std::min(width + Gap, Side - lowest.X), lowest.Y + height + Gap);
    return lowest;
}

void Sheet::Clear() {
    _heights.fill(0);
    std::fill_n(_heights.begin(), WhiteSide + Gap, WhiteSide + Gap);
}

uint8_t* Sheet::At(int x, int y) {
    Fill();
    // Marks row y alone, so a writer has to call At again for each row.
    _changedRows = {std::min(_changedRows.first, y), std::max(_changedRows.second, y + 1)};
    return &_pixels[size_t(y * Side + x) * size_t(_channels)];
}

const uint8_t* Sheet::Pixels() {
    Fill();
    return _pixels.data();
}

void Sheet::Fill() {
    if (!_pixels.empty()) return;
    _pixels.resize(size_t(Side) * Side * size_t(_channels));
    for (int y = 0; y < WhiteSide; ++y) std::fill_n(&_pixels[size_t(y * Side * _channels)], WhiteSide * _channels, 255);
    _changedRows = {0, Side};
}

Rect Sheet::Share(Place place, int width, int height) {
    return {Vector2(float(place.X), float(place.Y)) / Side, Vector2(float(width), float(height)) / Side};
}

} // namespace Vantor::Platform
