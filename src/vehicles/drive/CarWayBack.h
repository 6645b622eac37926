#pragma once

#include "vehicles/body/Car.h"

namespace Vantor {

// Remembers the way by which the player's car came, and draws the car back along it when it is wedged: a player gets out of whatever the
// car got into. CarMovement drives it.
class CarWayBack {
public:
    // Returns true while it moves the car itself.
    bool Update(Car& car, bool isPushing, bool isOnWheels, float deltaTime);

    float TryingTime() const { return _tryingTime; } // seconds for which the player has pushed without getting anywhere; longer if wedged

private:
    void Remember(const Pose& pose);
    bool HasRoom(const Car& car) const;
    bool DrawBack(Car& car, float deltaTime);

    std::vector<Pose> _way; // the oldest first
    Pose _triedFrom, _drawnTo;
    float _tryingTime = 0;
    bool _isDrawingBack = false, _isLetGo = false; // let go: the player has lifted the thumb since the car is drawn back
};

} // namespace Vantor
