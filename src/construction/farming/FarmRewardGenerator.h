#pragma once

#include "construction/farming/FarmItemConfig.h"

#include <vector>

namespace Vantor {

class TalentBonusRewardService;

// Creates the rewards that a node drops when it breaks.
struct FarmRewardGenerator {
    static void OnDeath(const FarmSpawnPoint& point, Vector3 position); // throws the rewards and saves the node as broken

    static std::vector<Reward> GetFullRewards(const FarmItemConfig& config);

    // Counts the node for the talent. Returns true if the bonus was due and has multiplied the node's main resource.
    static bool ApplyBonusRewards(const FarmItemConfig& config, std::vector<Reward>& rewards, TalentBonusRewardService& bonus);
};

} // namespace Vantor
