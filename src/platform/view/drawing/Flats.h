#pragma once

#include "platform/look/Camera.h"

namespace Vantor::Platform {

// The world's sprites, texts, lines, trails and soft particles: one call draws all that the world may hide, the farthest first.
void GatherFlats(const Camera& camera);
void DrawFlats();
void DrawFlatsAlwaysSeen(); // after everything else in the world
void DrawFlatOnCanvas(Component& thing, const Camera& camera); // with the program that is in use

} // namespace Vantor::Platform
