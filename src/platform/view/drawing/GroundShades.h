#pragma once

#include "platform/view/Camera.h"

namespace Vantor::Platform {

// How wet the rain has made the ground: 0 to 1.
float Wetness();

// Draws the contact shadows and the light under lamps. Call it after the solid meshes.
void DrawGroundShades(const Camera& camera);

} // namespace Vantor::Platform
