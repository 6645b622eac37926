#pragma once

#include "platform/view/Camera.h"
#include "platform/view/drawing/Graphics.h"

namespace Vantor::Platform {

// Where nothing stands before it; none: the level has no sky. `horizon`: how steeply one looks down on the ground's edge.
void DrawSky(const Camera& camera, float horizon, const Target& into);

} // namespace Vantor::Platform
