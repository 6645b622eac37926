/*
 * Blends two vectors with a separate share, limited to 0 to 1, for each component.
 */
#pragma once

#include "core/Core.h"
#include "platform/math/Math.h"

namespace Vantor {

struct Vector3Util {
    static constexpr Vector3 LerpPerComponent(Vector3 a, Vector3 b, Vector3 t) {
        return a + (b - a) * Vector3(Clamp01(t.x), Clamp01(t.y), Clamp01(t.z));
    }
};

} // namespace Vantor
