#pragma once

#include "core/Core.h"
#include "platform/math/Math.h"

namespace Vantor {

// A position and rotation in the world: spline points, walk points, race gates.
struct IPoint {
    virtual ~IPoint() = default;
    virtual Vector3 Position() const = 0;
    virtual Quaternion Rotation() const = 0;
};

} // namespace Vantor
