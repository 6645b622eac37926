#pragma once

#include "economy/rewards/HitReward.h"
#include "economy/rewards/RewardGeneratorConfig.h"

#include <string>
#include <vector>

namespace Vantor {

// What bandits of a kind drop when they are hit, and at their death on top of their gang's table.
struct BanditRewardConfig {
    struct LevelBinding {
        int MinLevel = 0;
        RewardGeneratorConfig DeathRewardConfig;
        Vantor::HitReward HitReward;
    };

    std::string Id;
    std::vector<LevelBinding> RewardByLevel; // ascending

    const LevelBinding* GetLevelBinding(int level) const { // the first one also serves all lower levels; null without any
        if (RewardByLevel.empty()) return nullptr;
        auto above = std::find_if(RewardByLevel.begin() + 1, RewardByLevel.end(), [&](const auto& band) { return band.MinLevel > level; });
        return &*(above - 1);
    }

    const RewardGeneratorConfig* GetKillRewardsConfig(int level) const {
        return RewardByLevel.empty() ? nullptr : &GetLevelBinding(level)->DeathRewardConfig;
    }

    const HitReward& GetHitRewards(int level) const {
        static const HitReward none;
        return RewardByLevel.empty() ? none : GetLevelBinding(level)->HitReward;
    }
};

void Check(const BanditRewardConfig& config, Problems& problems);

} // namespace Vantor
