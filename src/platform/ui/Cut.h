#pragma once

#include "platform/ui/Graphic.h"

#include <cstddef>
#include <vector>

namespace Vantor::Platform {

// One side of a line: Normal . p + Distance >= 0.
struct HalfPlane {
    Vector2 Normal;
    float Distance = 0;

    float At(Vector2 point) const { return Dot(Normal, point) + Distance; }
};

// Keeps what lies inside, of the triangles from `first` on.
void CutTriangles(std::vector<UiVertex>& triangles, HalfPlane side, size_t first = 0);

} // namespace Vantor::Platform
