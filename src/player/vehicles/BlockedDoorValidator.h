#pragma once

#include "core/Core.h"

namespace Vantor {

class Car;

struct BlockedDoorValidator {
    // Whether to leave by the driver's door: the character's own side, unless that is blocked and the other one is free.
    static bool GetNonBlockedDoor(Car& car, bool isDriverSit);
};

} // namespace Vantor
