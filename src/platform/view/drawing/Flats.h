#pragma once

#include "platform/view/Camera.h"

namespace Vantor::Platform {

// The world's sprites, texts, lines, trails and soft particles: one call draws all that were gathered, the farthest first.
void GatherFlats(const Camera& camera);
void DrawFlats();
void DrawFlatOnCanvas(Component& thing, const Camera& camera); // with the program that is in use

} // namespace Vantor::Platform
