#pragma once

#include "core/Core.h"
#include "platform/math/Math.h"

namespace Vantor {

class Car;

// Checks the player's use of cars after every frame of a scripted run. A fault is thrown as InvalidData.
class RideWatch {
public:
    void Look();

    int Rides() const { return _rides; }

private:
    Ref<Car> _car; // the player's car in the previous frame
    Vector3 _carCenter;
    float _atDoor = 0; // s
    int _rides = 0;
};

} // namespace Vantor
