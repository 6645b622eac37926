#pragma once

#include "core/services/Hooks.h"
#include "core/services/Services.h"
#include "core/utility/Reward.h"
#include "economy/rewards/GeneratedWeaponRewardGenerator.h"
#include "economy/rewards/RewardGeneratorConfig.h"

#include <optional>
#include <span>
#include <vector>

namespace Vantor {

// Rolls reward tables for kills and chests. Weapons change saved counters, so a table is rolled once for each reward.
class RewardGeneratorService final : public Owner, public IService, public IAwake {
public:
    // The level does not change the weapons: all of them begin at level 0.
    std::vector<Reward> Generate(std::span<const RewardGeneratorConfigEntry> entries, int generatedWeaponLevel = 0);

    std::vector<Reward> Generate(const RewardGeneratorConfig& config, int generatedWeaponLevel = 0) {
        return Generate(config.Entries, generatedWeaponLevel);
    }

    void OnAwake() override;

private:
    std::optional<Reward> GenerateEntry(const RewardGeneratorConfigEntry& entry, std::span<const Reward> rewardsSoFar);
    std::optional<Reward> GenerateBlueprints(const RewardGeneratorConfigEntry& entry, std::span<const Reward> rewardsSoFar);

    RandomSource _random{NewSeed()};
    Own<GeneratedWeaponRewardGenerator> _generatedWeaponRewardGenerator;
};

} // namespace Vantor
