#pragma once

#include "core/Core.h"
#include "platform/math/Math.h"

namespace Vantor {

// Simulates a finger on the stick for keyboards and scripts, so that all touch code works without a touch screen.
class StickFinger {
public:
    void Hold(Vector2 stick); // length up to 1; zero lifts the finger, and so does whatever refuses touches

    bool IsDown() const { return _isDown; }

private:
    bool _isDown = false;
    Vector2 _start, _at; // pixels
};

Vector2 KeyboardStick(); // the arrow keys, or W, A, S and D

} // namespace Vantor
