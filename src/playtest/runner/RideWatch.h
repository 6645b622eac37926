#pragma once

#include "core/Core.h"
#include "platform/math/Math.h"

namespace Vantor {

class Car;

// Looks at the player's use of cars after every frame of a scripted run, and throws when something is wrong with it.
class RideWatch {
public:
    void Look();

    int Rides() const { return _rides; }

private:
    Ref<Car> _car; // that the player sat in last frame
    Vector3 _carCenter;
    float _atDoor = 0; // s
    int _rides = 0;
};

} // namespace Vantor
