#pragma once

#include "core/Core.h"

namespace Vantor {

class Car;

// What the car enterer shares with the camera and the auto-run.
struct PlayerCarEntererComponent {
    Ref<Car> CurrentCar; // the car that the player is entering, sits in or is leaving
    bool Cancelled = false; // for half a second after a cancelled entry
};

} // namespace Vantor
