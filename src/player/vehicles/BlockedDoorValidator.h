#pragma once

#include "core/Core.h"
#include "platform/math/Math.h"

namespace Vantor {

class Car;

struct BlockedDoorValidator {
    // Whether to leave by the driver's door: the character's own side, unless that is blocked and the other one is free.
    static bool GetNonBlockedDoor(Car& car, bool isDriverSit);

    // No wall or fence stands between the car and somebody whose feet are there.
    static bool IsReachable(const Car& car, Vector3 feet);
};

} // namespace Vantor
