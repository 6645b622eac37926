#pragma once

#include "core/Core.h"
#include "platform/content/Content.h"

#include <vector>

namespace Vantor {

// How the bat hits.
struct PlayerMeleeFarmerConfig {
    struct LevelStats {
        float HitDamage = 0;
    };

    std::vector<LevelStats> NewStatsByLevel;
    float HitTime = 0; // seconds in which a swing sweeps its cone
    float HitAngleStart = 0, HitAngleEnd = 0; // degrees from forward, positive to the left
    float HitFarmDistance = 0; // m within which a node starts the swinging
    float AoeFarmDistance = 0; // m within which a swing hits

    const LevelStats& GetLevelStats(int toolLevel) const {
        return NewStatsByLevel[std::clamp<int>(toolLevel, 0, std::ssize(NewStatsByLevel) - 1)];
    }
};

inline void Check(const PlayerMeleeFarmerConfig& config, Problems& problems) {
    if (config.NewStatsByLevel.empty()) problems.Add("NewStatsByLevel", "the bat needs one level at least");
    if (config.HitAngleStart >= 0 || config.HitAngleEnd != -config.HitAngleStart)
        problems.Add("HitAngleStart", "the cone runs from a negative angle to the same positive one");
}

} // namespace Vantor
