#pragma once

#include "platform/look/Camera.h"

namespace Vantor::Platform {

// How wet the rain has made the ground that the camera shows: 0 to 1. Previews and maps stay dry, and keep the alpha of their background.
float Wetness(const Camera& camera);

// Draws the contact shadows and the light under lamps. Call it after the solid meshes.
void DrawGroundShades(const Camera& camera);

} // namespace Vantor::Platform
