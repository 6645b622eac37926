#pragma once

#include "platform/view/Camera.h"

namespace Vantor::Platform {

// Sprites, texts, lines, trails and soft particles of the world, in one go, the farthest first.
void DrawFlats(const Camera& camera);
void DrawFlatOnCanvas(Component& thing, const Camera& camera); // with the program that is in use

} // namespace Vantor::Platform
