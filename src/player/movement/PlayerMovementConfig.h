#pragma once

#include "platform/math/Math.h"

namespace Vantor::Platform {
class Object;
}

namespace Vantor {

// Settings of the player's movement, in metres and seconds.
struct PlayerMovementConfig {
    float RunSpeed = 5.5f, CarrySpeed = 3, SwimSpeed = 3;
    float Gravity = 20;
    float CapsuleRadius = 0.25f; // for the ground and free-space probes
    float DeadZone = 0.04f, MaxStickShift = 0.56f; // stick deflection: no movement below the first, full from the second
    float ControlsLerp = 0.6f; // share by which the stick approaches the finger in each physics step
    float IgnoreStickTime = 0.5f; // the stick cannot cancel an auto-run for this long

    // Water
    float SwimMaxHeight = 2; // the ground probe starts this far above the swimmer
    float ShiftForward = 2; // how far ahead the shore is looked for
    float WaterSwimMinDepth = 1; // in shallower water the player walks
    float MaxSwimWeightForce = 12, MaxSwimWeightDistance = 0.5f; // m/s2 downward, reached at that height above the water line
    float MaxSwimBuoyancyForce = 12, MaxSwimBuoyancyDistance = 0.5f; // the same upward, below the water line
    float AirLooseSpeed = 0.05f, AirGainSpeed = 0.33f; // shares of a full breath per second
    float SwimDamageDelay = 1, WaterDamage = 10; // seconds between hits, and damage, once the air is gone
    const Platform::Object *WaterSplashPrefab = nullptr, *WaterMovementPrefab = nullptr;
    Platform::Vector3 WaterSplashShift, WaterMovementShift; // offsets from the swimmer
};

} // namespace Vantor
