#pragma once

#include "bandits/behaviour/MovementConfigs.h"

namespace Vantor {

// How a person waits for the player's car, follows the player and gets in.
struct TaxiPassengerConfig {
    float ActivationRange = 7; // m within which the car counts as near
    float MinSpeed = 0.05f; // m/s up to which the car counts as stopped
    float WaitCarStopTime = 5; // s after the car has left, until the person walks back
    float RunToTransportSpeed = 5; // m/s
    ReturnToPositionConfig ReturnConfig; // the walks back and to the final pose
    MeleeFollowConfig FollowConfig; // a rescued member also boards within its OptimalAttackDistance of the door
    float MaxFollowDistance = 7; // m from the person's start to the player
};

using RescueMemberConfig = TaxiPassengerConfig;

} // namespace Vantor
