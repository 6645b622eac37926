#pragma once

#include "platform/view/drawing/Graphics.h"

namespace Vantor::Platform {

// A soft copy of a finished picture, a quarter as large. Only what is brighter than the threshold is taken over. Good until the next one.
GLuint BlurredCopy(const Target& picture, float radius, float threshold = 0); // pixels of the picture
void AddGlow(const Target& picture, float threshold, float intensity, float scatter);

} // namespace Vantor::Platform
