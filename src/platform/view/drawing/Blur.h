#pragma once

#include "platform/view/drawing/Graphics.h"

namespace Vantor::Platform {

// A blurred copy of a picture at a quarter of its size, of only the parts brighter than the threshold. Valid until the next call.
GLuint BlurredCopy(const Target& picture, float radius, float threshold = 0); // the radius is in the picture's pixels
void AddGlow(const Target& picture, float threshold, float intensity, float scatter);

} // namespace Vantor::Platform
