#pragma once

#include "platform/view/Camera.h"

namespace Vantor::Platform {

// Draws the world's sprites, texts, lines, trails and soft particles in one call, the farthest first.
void DrawFlats(const Camera& camera);
void DrawFlatOnCanvas(Component& thing, const Camera& camera); // with the program that is in use

} // namespace Vantor::Platform
