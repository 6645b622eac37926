#pragma once

#include "bandits/spawning/BanditHandles.h"
#include "core/Core.h"
#include "platform/time/Routine.h"

#include <string>

namespace Vantor {

// Offers the chest of a battle area for a minute, and throws its rewards out if the player hacks it in that time.
struct LootChestSegmentCore {
    // Ends in the frame in which the player gets the rewards, so that no saved game holds them without the end of their quest. Its result
    // is the routine that throws them out. Ends at once in an area without a chest.
    static RoutineOf<RoutineHandle> Loot(BattleAreaActivityHandle activity, std::string chestId, int banditLevel);
};

} // namespace Vantor
