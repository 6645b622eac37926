#pragma once

#include "core/Core.h"
#include "platform/math/Math.h"

namespace Vantor {

// A place in the world and the way it faces: spline points, walk points, race gates.
struct IPoint {
    virtual ~IPoint() = default;
    virtual Vector3 Position() const = 0;
    virtual Quaternion Rotation() const = 0;
};

} // namespace Vantor
