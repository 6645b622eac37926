#pragma once

#include "core/Core.h"
#include "ui/tweening/UIAnimations.h"

namespace Vantor {

// The crowns that fly into the HUD's progression panel.
struct PlayerLevelAnimations {
    static UIAnimations::Points CreateCrowns(Object& parent, Vector3 position); // five, each turned at random

    // Flies five crowns into the HUD's level bar, which reaches the new progress with the fourth.
    static Routine AnimateExperienceIncrease(float oldProgress, float newProgress);
};

} // namespace Vantor
