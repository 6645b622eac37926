#pragma once

#include "core/Core.h"

namespace Vantor {

struct PlayerLevelAnimations {
    // Flies five crowns into the HUD's level bar, which reaches the new progress with the fourth.
    static Routine AnimateExperienceIncrease(float oldProgress, float newProgress);
};

} // namespace Vantor
