#pragma once

#include "core/Core.h"
#include "core/geometry/VectorExtensions.h"
#include "platform/math/Math.h"

namespace Vantor {

// The footprint of a box on the ground.
constexpr Rect ToXzRect(const Box& bounds) { return ToXZ(bounds); } // not used in this city

} // namespace Vantor
