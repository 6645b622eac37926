#pragma once

#include "core/Core.h"
#include "platform/math/Math.h"

namespace Vantor {

// The footprint of a box on the ground.
constexpr Rect ToXzRect(const Box& bounds) {
    Vector2 half{bounds.HalfSize.x, bounds.HalfSize.z};
    return {Vector2(bounds.Center.x, bounds.Center.z) - half, half * 2};
}

} // namespace Vantor
