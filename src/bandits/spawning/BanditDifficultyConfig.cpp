/*
 * Turns the gap between two combat powers into a hardness, and a hardness into the factors for
 * bandits. Lookups that find nothing return None or null, which callers must handle.
 */
#include "bandits/spawning/BanditDifficultyConfig.h"

#include "core/geometry/VectorExtensions.h"
#include "platform/base/Text.h"

namespace Vantor {

CombatPowerHardnessType BanditDifficultyConfig::GetHardnessLevel(int playerPower, int enemyPower) const {
    // Positive when the bandit is stronger: 130 against 100 gives 30, which falls into a band of
    // 21 to 50. The first band that fits decides.
    auto difference = float(enemyPower - playerPower);
    for (const auto& [band, hardness, multiplier] : HardnessDifficultyBindings)
        if (IsInRange(band, difference)) return hardness;
    return CombatPowerHardnessType::None;
}

const BanditDifficultyMultiplier* BanditDifficultyConfig::FromHardnessToDifficultyMultiplier(CombatPowerHardnessType hardness) const {
    const auto* binding = FindBy(HardnessDifficultyBindings, hardness, &HardnessDifficultyBinding::Hardness);
    // Points into the config, so it is valid only as long as the bindings stay in place.
    return binding ? &binding->Multiplier : nullptr;
}

const BanditDifficultyPreset* BanditDifficultyConfig::TryGetDifficultyPreset(const BanditConfig& config) const {
    // Matches by the address of the config, not by its Id.
    const BanditDifficulty* entry = FindBy(BanditDifficulties, &config, &BanditDifficulty::BanditConfig);
    return entry ? entry->DifficultyPreset : nullptr;
}

const BanditDifficultyPreset* BanditDifficultyConfig::GetFirstDifficultyPreset() const {
    return BanditDifficulties.empty() ? nullptr : BanditDifficulties.front().DifficultyPreset;
}

void Check(const BanditDifficultyConfig& config, Problems& problems) {
    const auto& bindings = config.HardnessDifficultyBindings;
    for (size_t i = 0; i < bindings.size(); ++i) {
        Vector2 band = bindings[i].CombatPowerLevelDifference;
        // Powers are whole numbers, so after a band of -10 to 0 the next must start at 1: 2 would
        // leave a hole and 0 would overlap.
        if (band.x > band.y || (i > 0 && band.x != bindings[i - 1].CombatPowerLevelDifference.y + 1))
            problems.Add(
                "HardnessDifficultyBindings", Format("the band from {0} must go upwards and begin right above the one before", band.x));
    }
}

} // namespace Vantor
