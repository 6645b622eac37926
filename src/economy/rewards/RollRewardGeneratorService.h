#pragma once

#include "core/services/Services.h"
#include "core/utility/Reward.h"
#include "economy/rewards/RewardGeneratorConfig.h"

#include <span>
#include <string>
#include <vector>

namespace Vantor {

// The slot weights of a roll chest, one row for each roll.
struct RollRewardConfig {
    struct RollProbabilities {
        std::vector<WeightedRarity> Slots; // only the first row's rarities are used; later rows give weights
    };

    std::vector<RollProbabilities> ProbabilitiesPerRoll; // further rolls use the last row
};

// The tables of a roll chest, by chest level.
struct RollChestRewardConfig {
    struct ConfigEntry {
        int MinLevel = 0;
        std::vector<ResourceGeneratorConfigEntry> ResourceEntries;
        Vantor::RollRewardConfig RollRewardConfig;
    };

    std::string Id; // may stay empty where the record is embedded
    std::vector<ConfigEntry> Entries; // by ascending level

    const ConfigEntry& GetConfigEntry(int level) const;
};

void Check(const RollRewardConfig& config, Problems& problems);
void Check(const RollChestRewardConfig& config, Problems& problems);

// Fills the slots of a roll chest, rolls the winning one and builds the claim. The chest's presenter calls these in the order below.
class RollRewardGeneratorService final : public Owner, public IService {
public:
    void SetConfig(const RollChestRewardConfig& config, int level) { _entry = &config.GetConfigEntry(level); }

    std::vector<Reward> GeneratePossibleRewards() const; // one weapon for each slot
    int RollIndex(int prevRoll, int rollCount) const; // the previous result has no influence
    std::vector<Reward> GenerateRewards(const Reward& chosenReward) const; // the weapon, then the resources

    static Reward GenerateWeaponReward(Rarity rarity, std::span<const Reward> rewards); // avoids the weapons in `rewards` if it can
    static int RollIndex(std::span<const WeightedRarity> slots);

private:
    const RollChestRewardConfig::ConfigEntry& Entry() const;

    const RollChestRewardConfig::ConfigEntry* _entry = nullptr;
};

} // namespace Vantor
