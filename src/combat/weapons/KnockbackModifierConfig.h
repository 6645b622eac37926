#pragma once

#include "combat/weapons/WeaponModificationType.h"
#include "core/Core.h"
#include "platform/math/Math.h"

#include <vector>

namespace Vantor {

// What a knockback bullet of one power does to a bandit.
struct KnockbackModifierPreset {
    WeaponModificationPower Power = WeaponModificationPower::Zero;
    float ChanceToKnockout = 0; // 0 to 1: the bandit is also dazed
    float PushMultiplier = 0; // N s
    float PushTime = 0; // s
    float ImpulseMultiplier = 0; // not used
    float FlyTime = 0; // s that a dazed bandit stands after the push
    float StunTime = 0; // not used
    float FxTime = 0; // s of stars around its head
};

struct KnockbackModifierConfig {
    std::vector<KnockbackModifierPreset> Presets;
    float StandupTime = 0.5f, RandomStandupDelay = 0; // not used

    KnockbackModifierPreset GetPreset(WeaponModificationPower power) const { // all zeros without one
        const KnockbackModifierPreset* preset = FindBy(Presets, power, &KnockbackModifierPreset::Power);
        return preset ? *preset : KnockbackModifierPreset();
    }
};

struct KnockbackStateContext {
    Vector3 ImpulseDirection; // level, of length 1
    KnockbackModifierPreset Preset;
    float StandupTime = 0, RandomStandupDelay = 0;
};

} // namespace Vantor
