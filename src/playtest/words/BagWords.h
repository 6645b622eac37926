#pragma once

#include "core/Core.h"
#include "platform/math/Math.h"

namespace Vantor {

// Puts a finger down, moves it in a straight line over that many frames, and lifts it. Places are pixels.
Routine DragFinger(Vector2 from, Vector2 to, int frames = 12, int finger = 3);

} // namespace Vantor
