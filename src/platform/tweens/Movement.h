/*
 * Shorthands that tween the properties of UI parts: most name a getter and setter pair for To,
 * which reads the start value through the one and writes each step through the other.
 */
#pragma once

#include "platform/tweens/Tween.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Graphic.h"

namespace Vantor::Platform {

inline Tween FadeTo(AlphaGroup& group, float alpha, float seconds) {
    return To(group, &AlphaGroup::Alpha, &AlphaGroup::SetAlpha, alpha, seconds);
}

inline Tween FadeTo(Graphic& graphic, float alpha, float seconds) {
    return To(graphic, &Graphic::Alpha, &Graphic::SetAlpha, alpha, seconds);
}

// Alpha runs to that of the given color, too, so pass the present alpha to keep it.
inline Tween TintTo(Graphic& graphic, Color color, float seconds) {
    return To(graphic, &Graphic::GetColor, &Graphic::SetColor, color, seconds);
}

inline Tween FillTo(Image& image, float fraction, float seconds) { return To(image, &Image::Filled, &Image::SetFilled, fraction, seconds); }

inline Tween ResizeTo(Rectangle& place, Vector2 size, float seconds) {
    return To(place, &Rectangle::Size, &Rectangle::SetSize, size, seconds);
}

Tween SlideTo(Rectangle& place, Vector2 anchored, float seconds, Axes axes = AllAxes);

} // namespace Vantor::Platform
