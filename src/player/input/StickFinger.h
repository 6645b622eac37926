#pragma once

#include "core/Core.h"
#include "platform/math/Math.h"

namespace Vantor {

// Steers for whoever has no touch screen: lays a finger on the screen and drags it, so that whatever follows a touch follows it, too.
class StickFinger {
public:
    void Hold(Vector2 stick); // up to 1 long; none: lifts the finger. While a window covers the stick, the finger stays up

    bool IsDown() const { return _isDown; }

private:
    bool _isDown = false;
    Vector2 _start, _at; // pixels
};

Vector2 KeyboardStick(); // the arrow keys, or W, A, S and D

} // namespace Vantor
