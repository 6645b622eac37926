#pragma once

#include "core/Core.h"
#include "platform/math/Math.h"

namespace Vantor {

// How a hair style, beard or hat sits on the head bone.
struct MeshPlacement {
    Vector3 Offset{}; // metres
    Vector3 Rotation{}; // Euler angles, degrees
    Vector3 Scale{1, 1, 1};
};

} // namespace Vantor
