#pragma once

#include "bandits/spawning/BanditHandles.h"
#include "core/Core.h"
#include "navigation/guidance/NavigationLayer.h"
#include "platform/time/Routine.h"

#include <optional>
#include <string>

namespace Vantor {

// Offers the chest of a battle area, and throws its rewards out if the player hacks it.
struct LootChestSegmentCore {
    static constexpr const char* Text = "GET THE CHEST!";

    static constexpr float TimeLimit = 60; // seconds

    // Ends at once in an area without a chest. Without a layer the player is not led to it. `onPaid` is called in the moment in
    // which the player gets what the chest holds, also after the time limit.
    static Routine Loot(std::optional<NavigationLayer> layer, NavigationType type, BattleAreaActivityHandle activity, std::string chestId,
        int banditLevel, float timeLimit = TimeLimit, Function<void()> onPaid = {});
};

} // namespace Vantor
