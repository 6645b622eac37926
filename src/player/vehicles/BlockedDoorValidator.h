#pragma once

#include "core/Core.h"
#include "platform/math/Math.h"

namespace Vantor {

class Car;

// Tests whether a car's doors are blocked by walls or other cars.
struct BlockedDoorValidator {
    static constexpr float GroundMargin = 0.6f; // m: the ground that people walk on ends a little before walls and parked cars

    // Whether to leave by the driver's door: the character's own side, unless that is blocked and the other one is free.
    static bool GetNonBlockedDoor(Car& car, bool isDriverSit);

    // True if no wall or fence stands between the car and a character at that position.
    static bool IsReachable(const Car& car, Vector3 feet);

    // True if a fence goes through the car. Traffic drives through the walls of closed districts.
    static bool StandsInFence(const Car& car);

    // True if a character that leaves the car can stand there: it is reachable, and nothing but the car itself is in the body's way.
    static bool HasRoom(const Car& car, Vector3 feet);
};

} // namespace Vantor
