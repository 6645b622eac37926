#pragma once

#include "platform/view/Camera.h"

namespace Vantor::Platform {

// Draws the contact shadows and the light under lamps. Call it after the solid meshes.
void DrawGroundShades(const Camera& camera);

} // namespace Vantor::Platform
