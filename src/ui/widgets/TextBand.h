#pragma once

#include "platform/ui/Graphic.h"

namespace Vantor {

// Resizes the band behind a centered text, so that it reaches a little beyond the words on every side.
inline void FitBand(Image& band, const Label& text) {
    Rectangle::Of(band).SetSize(text.PreferredSize(Rectangle::Of(text).Size().x) + Vector2(72, 28));
}

} // namespace Vantor
