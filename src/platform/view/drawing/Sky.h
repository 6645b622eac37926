#pragma once

#include "platform/view/Camera.h"
#include "platform/view/drawing/Graphics.h"

namespace Vantor::Platform {

void DrawSky(const Camera& camera, const Target& into); // where nothing stands before it; none: the level has no sky

} // namespace Vantor::Platform
