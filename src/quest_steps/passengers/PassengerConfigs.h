#pragma once

#include "core/Core.h"
#include "platform/math/Math.h"

#include <optional>
#include <string>

namespace Vantor {

class Character;

struct PassengerConfig {
    Vector3 PassengerSpawnPoint, PassengerSpawnRotation;
    bool FollowsPlayer = false; // on foot, instead of waiting for the car
    bool AlwaysRespawn = false; // a dead passenger is replaced, instead of failing the task
    std::optional<const Character*> PassengerPrefab; // a taxi ride picks a random one instead
    float Health = 0;
    float MinCarSpeed = 0; // m/s: the passenger gets out below it
    float RemovePassengerDelayOnPoint = 0; // s from walking away until the passenger is removed
    float UnloadPassengerDelay = 0; // s from the start of the exit until the passenger walks away
    float LoadDistance = 0; // m: the radius of the pick-up circle
};

struct DriveTaxiConfig {
    PassengerConfig BasicConfig; // each ride has its own spawn pose and template
    float MinDistanceToTargetPoint = 0; // m from the passenger
    float MinDistanceToPassenger = 0; // m from the taxi
    std::string TransportId; // of the quest car's spawn point
};

} // namespace Vantor
