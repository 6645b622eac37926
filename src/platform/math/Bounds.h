#pragma once

#include "platform/math/Math.h"

#include <span>

namespace Vantor::Platform {

// The minimum and maximum of each component.
constexpr Vector3 Least(Vector3 a, Vector3 b) { return {a.x < b.x ? a.x : b.x, a.y < b.y ? a.y : b.y, a.z < b.z ? a.z : b.z}; }

constexpr Vector3 Most(Vector3 a, Vector3 b) { return {a.x > b.x ? a.x : b.x, a.y > b.y ? a.y : b.y, a.z > b.z ? a.z : b.z}; }

constexpr Box BoxAround(std::span<const Vector3> points) { // without points, an empty box at zero
    if (points.empty()) return {};
    Vector3 least = points[0], most = least;
    for (Vector3 point : points) {
        least = Least(least, point);
        most = Most(most, point);
    }
    return {(least + most) / 2, (most - least) / 2};
}

} // namespace Vantor::Platform
