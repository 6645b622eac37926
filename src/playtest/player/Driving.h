#pragma once

#include "core/Core.h"
#include "platform/math/Math.h"

namespace Vantor {

// Drives the player's car along the streets by the stick, until it is `arrived` metres from the goal. The car is still rolling then.
Routine DriveTo(Vector3 goal, float arrived);

} // namespace Vantor
