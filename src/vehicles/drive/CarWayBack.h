#pragma once

#include "vehicles/body/Car.h"

namespace Vantor {

// Remembers the way by which the player's car came, and draws the car back along it when it is wedged: a player gets out of whatever the
// car got into. CarMovement drives it.
class CarWayBack {
public:
    // Returns true while it moves the car itself.
    bool Update(Car& car, bool isPushing, bool isOnWheels, float deltaTime);

    // Seconds for which the player has pushed without getting anywhere. They run faster while the car is wedged.
    float TryingTime() const { return _tryingTime; }

private:
    void Remember(const Pose& pose);
    bool HasRoom(const Car& car) const;
    bool DrawBack(Car& car, float deltaTime);

    std::vector<Pose> _way; // the oldest first
    Pose _triedFrom, _drawnTo;
    float _tryingTime = 0;
    bool _isDrawingBack = false, _isLetGo = false; // let go: the player has lifted the thumb meanwhile
};

} // namespace Vantor
