#pragma once

#include "platform/look/Camera.h"
#include "platform/view/drawing/Graphics.h"

namespace Vantor::Platform {

// Fills the uncovered pixels with the sky, if the level has one. `horizon` is the downward slope to the edge of the bent ground.
void DrawSky(const Camera& camera, float horizon, const Target& into);

} // namespace Vantor::Platform
