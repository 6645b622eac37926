#pragma once

#include "core/Core.h"
#include "platform/math/Math.h"
#include "platform/scene/Object.h"
#include "platform/time/Routine.h"

namespace Vantor {

struct ResourcesFlyData {
    Vector3 EndPoint;
    float FlyTime = 0; // seconds
    float RotateAngle = 0; // degrees
    Vector2 MiddleOffset; // m: how far the middle of the path may lie aside, and how high it is lifted

    static ResourcesFlyData CreateDefault(Vector3 endPosition, float flyTime) { return {endPosition, flyTime, 60, {2, 0.5f}}; }
};

// Flies a piece of a resource through the world in a curve, as when the player pays for something.
struct ResourcesFlyHelper {
    static Routine FlyRoutine(Ref<Object> thing, ResourcesFlyData data);
};

} // namespace Vantor
