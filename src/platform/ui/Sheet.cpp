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

// On shelves, each as high as the first thing on it. What is much lower gets a shelf of its own, as long as there is room for one.
std::optional<Sheet::Place> Sheet::Take(int width, int height) {
    auto find = [&](int highest) {
        return std::ranges::find_if(
            _shelves, [&](const Shelf& shelf) { return height <= shelf.Height && shelf.Height <= highest && shelf.X + width <= Side; });
    };
    auto shelf = find(height * 4 / 3);
    if (int top = _shelves.back().Y + _shelves.back().Height + Gap; shelf == _shelves.end() && width <= Side && top + height <= Side)
        shelf = _shelves.insert(shelf, {0, top, height});
    if (shelf == _shelves.end()) shelf = find(Side);
    if (shelf == _shelves.end()) return std::nullopt;
    Place place{shelf->X, shelf->Y};
    shelf->X += width + Gap;
    return place;
}

void Sheet::Clear() { _shelves = {TheWhite}; }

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
