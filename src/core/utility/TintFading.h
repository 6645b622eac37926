#pragma once

#include "platform/tweens/Tween.h"

namespace Vantor {

// Fades a single sprite or text in the world. The functions of Fading.h fade an object with all its children.
template <class T>
    requires requires(T& shown) { shown.Tint.a; }
Platform::Tween FadeTo(T& shown, float alpha, float seconds) {
    return Platform::To<float>(shown, [&shown] { return shown.Tint.a; }, [&shown](float now) { shown.Tint.a = now; }, alpha, seconds);
}

} // namespace Vantor
