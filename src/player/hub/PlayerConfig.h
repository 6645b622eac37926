#pragma once

#include "player/movement/PlayerMovementConfig.h"

namespace Vantor {

struct PlayerConfig {
    float MaxHealth = 100; // without clothes
    PlayerMovementConfig MovementConfig;
};

} // namespace Vantor
