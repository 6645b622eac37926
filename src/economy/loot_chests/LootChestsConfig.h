#pragma once

#include "economy/rewards/RewardGeneratorConfig.h"
#include "economy/rewards/RollRewardGeneratorService.h"
#include "world/props/LootChestView.h"

namespace Vantor {

// A chest's reward tables, by chest level and by how many chests of its id were opened before. A level's last table repeats.
struct FreeLootChestConfig {
    struct LevelBinding {
        int MinLevel = 0;
        std::vector<RewardGeneratorConfig> IndexedRewardGeneratorConfigs;
    };

    std::vector<LevelBinding> LevelBindings; // by ascending level

    const RewardGeneratorConfig& GetRewardGeneratorConfig(int level, int index) const;
};

using PricedLootChestConfig = FreeLootChestConfig; // it carries no price

template <class T> struct ChestConfigBinding {
    std::string Id;
    T Config;
};

// Binds each chest id to its rewards.
struct LootChestsConfig {
    std::vector<ChestConfigBinding<PricedLootChestConfig>> PricedChestConfigBindings;
    std::vector<ChestConfigBinding<FreeLootChestConfig>> FreeChestConfigBindings;
    std::vector<ChestConfigBinding<RollChestRewardConfig>> RollChestConfigBindings;

    const RewardGeneratorConfig& GetRewardGeneratorConfig(std::string_view chestId, int level, int index) const; // priced or free
    const RollChestRewardConfig* GetRollChestRewardConfig(std::string_view chestId) const;

    bool IsRollChest(std::string_view chestId) const { return GetRollChestRewardConfig(chestId); }

    std::vector<std::string> GetAllChestIds() const;
};

// The look of each chest id.
struct LootChestAssets {
    OrderedMap<std::string, const LootChestView*> IdBindings;

    const LootChestView& GetChestViewPrefab(std::string_view chestId) const { return *IdBindings.Get(chestId); }
};

void Check(const FreeLootChestConfig& config, Problems& problems);
void Check(const LootChestsConfig& configs, Problems& problems);

} // namespace Vantor
