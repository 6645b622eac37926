#pragma once

#include "core/Core.h"
#include "platform/scene/Object.h"

#include <optional>
#include <vector>

namespace Vantor {

class Car;
class Character;

// A door of a car, and how far the player has to walk to it.
struct PlayTransportEnterContext {
    Ref<Vantor::Car> Car;
    Ref<Object> EnterPoint;
    bool IsDriverDoor = false;
    float TravelDistance = 0; // m
};

// Finds the car with the shortest walk to a door, of those before the camera that may be taken.
class PlayerEnterTransportLookup {
public:
    explicit PlayerEnterTransportLookup(Character& playerView) : _playerView(playerView) {}

    void AddIgnored(Car& car);
    void RemoveIgnored(Car& car);

    std::optional<PlayTransportEnterContext> GetNearestCarInCone();
    // Empty if neither door can be reached.
    std::optional<PlayTransportEnterContext> GetCurrentCarAndPoint(Car& car, bool withDistanceCutoff);

private:
    bool MayBeTaken(const Car& car) const;
    bool IsInView(const Car& car) const;

    Character& _playerView;
    std::vector<Ref<Car>> _ignored;
    std::vector<Vector3> _path;
};

} // namespace Vantor
