#pragma once

#include "vehicles/body/Car.h"

namespace Vantor {

// Waits so many seconds, and fades a quest car out over the last of them, because the player usually stands beside it when it is taken
// away. Nobody can get in any more. Dropping the result makes the car visible again, for the next one who gets it from the pool.
RoutineOf<Undo> FadeCarAfter(float seconds, Ref<Car> car);

} // namespace Vantor
