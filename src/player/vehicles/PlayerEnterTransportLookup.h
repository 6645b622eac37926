#pragma once

#include "core/Core.h"
#include "platform/scene/Object.h"

#include <optional>
#include <utility>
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

// Finds the car that the player means, of those in the camera's view that may be taken.
class PlayerEnterTransportLookup {
public:
    static constexpr float EnterDistance = 7; // m to walk to a door: a car further away is outlined at most

    explicit PlayerEnterTransportLookup(Character& playerView) : _playerView(playerView) {}

    bool MayBeTaken(const Car& car) const;
    bool IsInView(const Car& car) const;
    bool IsWanted(const Car& car) const; // marked by a quest, or the player's own: it comes before all others in reach
    void AddIgnored(Car& car);
    void RemoveIgnored(Car& car);

    std::optional<PlayTransportEnterContext> GetNearestCarInCone();
    // Empty if neither door can be reached.
    std::optional<PlayTransportEnterContext> GetCurrentCarAndPoint(Car& car, bool withDistanceCutoff);

private:
    std::pair<int, float> RankOf(const PlayTransportEnterContext& door) const; // the lowest comes first

    Character& _playerView;
    std::vector<Ref<Car>> _ignored;
    std::vector<Vector3> _path;
};

} // namespace Vantor
