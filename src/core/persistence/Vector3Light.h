#pragma once

#include "core/Core.h"
#include "platform/math/Math.h"

namespace Vantor {

// A world position in the format of saved games.
struct Vector3Light {
    float X = 0, Y = 0, Z = 0;

    static Vector3Light From(Vector3 place) { return {place.x, place.y, place.z}; }

    Vector3 ToVector3() const { return {X, Y, Z}; }
};

} // namespace Vantor
