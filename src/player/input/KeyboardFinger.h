#pragma once

#include "core/Core.h"
#include "platform/math/Math.h"

namespace Vantor {

// At a desk the arrow keys or W, A, S and D lay a finger on the screen and drag it: whatever follows a touch follows them, too.
class KeyboardFinger {
public:
    void Update(float stickRadius); // in widths of the screen

private:
    bool _isDown = false;
    Vector2 _at; // pixels
};

} // namespace Vantor
