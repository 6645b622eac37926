#pragma once

#include "core/Core.h"
#include "ui/tweening/UIAnimations.h"

namespace Vantor {

// What flies into the HUD's progression panel: crowns for respect, experience for the level.
struct PlayerLevelAnimations {
    static UIAnimations::Points CreateFlying(const Object& prefab, Object& parent, Vector3 position); // five, each turned at random

    // Flies five pieces into the HUD's level bar, which reaches the new progress with the fourth.
    static Routine AnimateExperienceIncrease(float oldProgress, float newProgress);
};

} // namespace Vantor
