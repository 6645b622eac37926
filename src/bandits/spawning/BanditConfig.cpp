#include "bandits/spawning/BanditConfig.h"

#include "platform/data/Content.h"

namespace Vantor {

void Check(const BanditRewardConfig& config, Problems& problems) {
    if (!std::ranges::is_sorted(config.RewardByLevel, {}, &BanditRewardConfig::LevelBinding::MinLevel))
        problems.Add("RewardByLevel", "must ascend by MinLevel");
}

BanditLevels::BanditLevelData BanditLevels::GetEnemyData(int enemyLevel) const {
    const BanditDataByLevel* best = nullptr;
    for (const BanditDataByLevel& entry : EnemyLevelData)
        if (entry.BanditLevel <= enemyLevel && (!best || entry.BanditLevel >= best->BanditLevel)) best = &entry;
    return best ? best->BanditLevelData : BanditLevelData();
}

} // namespace Vantor
