#pragma once

#include "platform/math/Math.h"

namespace Vantor::Platform {
class Object;
}

namespace Vantor {

// How the player gets about: metres, seconds.
struct PlayerMovementConfig {
    float RunSpeed = 5.5f, CarrySpeed = 3, SwimSpeed = 3;
    float Gravity = 20;
    float CapsuleRadius = 0.25f; // of what feels for ground and free space
    float DeadZone = 0.04f, MaxStickShift = 0.56f; // of the stick: up to here he stands; from here on it is full
    float ControlsLerp = 0.35f; // of its way to the finger the stick makes at once, about a hundred times a second
    float IgnoreStickTime = 0.5f; // at the beginning of an auto-run

    // Water
    float SwimMaxHeight = 2; // above the swimmer, from where the ground is felt for
    float ShiftForward = 2; // how far ahead he looks for the shore
    float WaterSwimMinDepth = 1; // in less he stands
    float MaxSwimWeightForce = 12, MaxSwimWeightDistance = 0.5f; // m/s2 down, when so far above the water line
    float MaxSwimBuoyancyForce = 12, MaxSwimBuoyancyDistance = 0.5f; // and up below it
    float AirLooseSpeed = 0.05f, AirGainSpeed = 0.33f; // of all air, a second
    float SwimDamageDelay = 1, WaterDamage = 10; // without air
    const Platform::Object *WaterSplashPrefab = nullptr, *WaterMovementPrefab = nullptr;
    Platform::Vector3 WaterSplashShift, WaterMovementShift; // from the swimmer
};

} // namespace Vantor
