#pragma once

#include "core/Core.h"
#include "hud/input/StickFinger.h"
#include "platform/device/Input.h"
#include "platform/math/Math.h"

// Input that takes several frames. The finger or key is released even if the routine is stopped. Places are pixels.
namespace Vantor {

// In a straight line. A dragged list glides on, unless the finger rests before it lifts.
Routine DragFinger(Vector2 from, Vector2 to, int frames = 12, int finger = 3, int restingFrames = 1);
Routine RandomGesture(int finger, float aimedShare); // a tap or a drag: that share of them on a control, the others anywhere
Routine HoldKey(Key key, int frames = 3);

// A finger on the stick, which is lifted when the routine that holds it ends or is stopped.
struct HeldStick final : StickFinger {
    ~HeldStick() { Hold({}); }
};

bool Chance(float share); // true in that share of calls

} // namespace Vantor
