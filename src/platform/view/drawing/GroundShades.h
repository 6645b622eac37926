#pragma once

#include "platform/view/Camera.h"

namespace Vantor::Platform {

// The soft dark under things that stand on the ground, houses have a wide one; and the light below lamps. After the solid things.
void DrawGroundShades(const Camera& camera);

} // namespace Vantor::Platform
