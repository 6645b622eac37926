#pragma once

#include "bandits/spawning/CombatPowerHardnessType.h"
#include "core/Core.h"
#include "platform/content/Content.h"

#include <array>
#include <string>
#include <vector>

namespace Vantor {

struct BanditConfig;

// Factors applied to bandits at one hardness.
struct BanditDifficultyMultiplier {
    float DamageMultiplier = 1, AttackSpeedMultiplier = 1, AttackRangeMultiplier = 1, MoveSpeedMultiplier = 1;
    float DamageReducement = 0; // not used
    float ExplodeDamageMultiplier = 1, TimeToExplodeMultiplier = 1;
};

struct BanditDifficultyPreset { // each field is a range; not used in this city
    std::string Id;
    Vector2 DamageMultiplier, AttackSpeedMultiplier, AttackRangeMultiplier, MoveSpeedMultiplier;
    Vector2 ExplodeDamageMultiplier, TimeToExplodeMultiplier;
};

// How much harder bandits fight, by how far their combat power lies above the player's.
struct BanditDifficultyConfig {
    struct BanditDifficulty {
        const Vantor::BanditConfig* BanditConfig = nullptr;
        const BanditDifficultyPreset* DifficultyPreset = nullptr;
    };

    struct HardnessDifficultyBinding {
        Vector2 CombatPowerLevelDifference; // the lowest and the highest of the band, both included
        CombatPowerHardnessType Hardness = CombatPowerHardnessType::None;
        BanditDifficultyMultiplier Multiplier;
    };

    std::vector<BanditDifficulty> BanditDifficulties;
    std::vector<HardnessDifficultyBinding> HardnessDifficultyBindings;

    CombatPowerHardnessType GetHardnessLevel(int playerPower, int enemyPower) const;
    const BanditDifficultyMultiplier* FromHardnessToDifficultyMultiplier(CombatPowerHardnessType hardness) const;
    const BanditDifficultyPreset* TryGetDifficultyPreset(const BanditConfig& config) const; // not used in this city
    const BanditDifficultyPreset* GetFirstDifficultyPreset() const; // not used in this city
};

void Check(const BanditDifficultyConfig& config, Problems& problems);

} // namespace Vantor
