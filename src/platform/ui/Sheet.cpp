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

// In rows from below, each as high as its highest: good enough for pictures that are made in groups of a size.
std::optional<Sheet::Place> Sheet::Take(int width, int height) {
    if (_x + width > Side) {
        _x = 0;
        _y += _rowHeight + Gap;
        _rowHeight = 0;
    }
    if (width > Side || _y + height > Side) return std::nullopt;
    Place place{_x, _y};
    _x += width + Gap;
    _rowHeight = std::max(_rowHeight, height);
    return place;
}

void Sheet::Clear() {
    _x = WhiteSide + Gap;
    _y = 0;
    _rowHeight = WhiteSide;
}

uint8_t* Sheet::At(int x, int y) {
    Fill();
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
