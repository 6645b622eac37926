#pragma once

#include "core/Core.h"
#include "platform/content/Content.h"

namespace Vantor {

enum class DamageOverTimeEffectType { Poison, Burn, BurnContagious }; // selects the effect on the victim

enum class DamageOverTimeOverlapType {
    Ignore, // runs of one kind stack
    Replace // a new run refreshes the old one
};

enum class HazardType { None, ToxicDot, ToxicPuddle, LavaPuddle };

// A poison or a burn that sticks to one character.
struct DamageOverTimeConfig {
    DamageOverTimeEffectType EffectType = DamageOverTimeEffectType::Poison;
    DamageOverTimeOverlapType OverlapType = DamageOverTimeOverlapType::Ignore;
    float LifeTime = 0, TickPeriod = 0; // s
    float DamagePerTick = 0;
};

// Puddles on the ground. A hazard copies the values, so a weapon modification may fill a config on the stack.
struct LavaPuddleHazardConfig {
    float Damage = 0; // of one hit
    float AttackRange = 0; // m
    float Delay = 0; // s between two hits of one character
    float LifeTime = 0; // s
};

struct ToxicPuddleHazardConfig {
    float Damage = 0, AttackRange = 0, Delay = 0, LifeTime = 0; // as for lava
};

inline void Check(const DamageOverTimeConfig& config, Problems& problems) {
    if (config.TickPeriod <= 0) problems.Add("TickPeriod", "must be above 0");
}

} // namespace Vantor
