#pragma once

#include "core/Core.h"
#include "platform/math/Math.h"

namespace Vantor {

// Drives the player's car along the streets by the stick, until it is `arrived` metres from the goal. The car is still rolling then.
// A person's thumb is late and not quite exact.
Routine DriveTo(Vector3 goal, float arrived, bool isPerson = false);

} // namespace Vantor
