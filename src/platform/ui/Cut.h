#pragma once

#include "platform/ui/TextShape.h"

#include <cstddef>
#include <cstdint>
#include <vector>

namespace Vantor::Platform {

// One side of a line: Normal . p + Distance >= 0.
struct HalfPlane {
    Vector2 Normal;
    float Distance = 0;

    float At(Vector2 point) const { return Dot(Normal, point) + Distance; }
};

// Clips the triangles from vertex `first` on to a half plane.
void CutTriangles(std::vector<UiVertex>& triangles, HalfPlane side, size_t first = 0);

enum class FillFrom : uint8_t { Left, Right, Bottom, Top, Clockwise, CounterClockwise }; // the last two begin at the top

// Clips triangles that cover a rectangle to the filled share of it, 0 to 1.
void CutToFilled(std::vector<UiVertex>& triangles, Rect place, float filled, FillFrom direction);

} // namespace Vantor::Platform
