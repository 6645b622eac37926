/*
 * Gathers the player's base health, movement settings and bat settings into one content record.
 */
#pragma once

#include "player/farming/PlayerMeleeFarmerConfig.h"
#include "player/movement/PlayerMovementConfig.h"

namespace Vantor {

struct PlayerConfig {
    float MaxHealth = 100; // without clothes
    PlayerMovementConfig MovementConfig;
    PlayerMeleeFarmerConfig MeleeConfig;
};

} // namespace Vantor
