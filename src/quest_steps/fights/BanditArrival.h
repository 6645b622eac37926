#pragma once

#include "bandits/spawning/BanditHandles.h"
#include "core/Core.h"
#include "navigation/guidance/NavigationLayer.h"
#include "platform/math/Math.h"
#include "platform/time/Routine.h"

namespace Vantor {

// Disables the stick while a group's bandits come out of hiding one by one and walk to their points.
// When it is stopped half-way, the bandits are released where they are.
Routine BanditArrivalRoutine(BanditSpawnGroupHandle group, Vector3 hidingPosition, NavigationLayer layer, float startDelay);

} // namespace Vantor
