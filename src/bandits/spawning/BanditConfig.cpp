/*
 * Validates bandit settings when given a Problems list to fill, and looks up plain numbers by
 * level. The checks report and carry on, so one pass can list several mistakes.
 */
#include "bandits/spawning/BanditConfig.h"

#include "bandits/behaviour/moves/NpcAttackStateConfigs.h"
#include "platform/base/Text.h"
#include "platform/content/Content.h"
#include "platform/data/Facts.h"

namespace Vantor {

void Check(const BanditRewardConfig& config, Problems& problems) {
    // Equal levels next to each other still pass.
    if (!std::ranges::is_sorted(config.RewardByLevel, {}, &BanditRewardConfig::LevelBinding::MinLevel))
        problems.Add("RewardByLevel", "must ascend by MinLevel");
}

BanditLevels::BanditLevelData BanditLevels::GetEnemyData(int enemyLevel) const {
    const BanditDataByLevel* best = nullptr;
    // The entries may be in any order. With levels 1, 5 and 10, a request for 7 gets the entry of
    // 5, and one for 0 gets zeros. Among equal levels the later entry wins.
    for (const BanditDataByLevel& entry : EnemyLevelData)
        if (entry.BanditLevel <= enemyLevel && (!best || entry.BanditLevel >= best->BanditLevel)) best = &entry;
    return best ? best->BanditLevelData : BanditLevelData();
}

// Each kind of move has its own name for its reach; a volley from the sky has none.
void Check(const BanditConfig& config, Problems& problems) {
    if (config.FollowConfig.ReferenceSpeed <= 0) problems.Add("FollowConfig", "ReferenceSpeed must be above 0");
    if (config.PointsWalkConfig.AnimationReferenceSpeed <= 0) problems.Add("PointsWalkConfig", "AnimationReferenceSpeed must be above 0");
    if (!config.ReturnToPositionConfig.Arrives())
        problems.Add("ReturnToPositionConfig", "Speed and FinishDistanceThreshold must be above 0");
    for (size_t i = 0; i < config.AttackStates.size(); ++i) {
        const auto& move = config.AttackStates[i];
        if (!move) continue; // reported by the reader
        // Looks the field up by name, since moves differ in their fields. A move without the field
        // yields no value and passes.
        auto isAtMost = [&](std::string_view field, double limit) {
            std::optional<Fact> value = FactOf(config, Format("AttackStates.{0}.{1}", i, field));
            return value && std::get<double>(*value) <= limit;
        };
        std::string_view kind = move.Kind().KindName();
        float stop = config.FollowConfig.OptimalAttackDistance;
        // A bandit stops at OptimalAttackDistance, so a reach equal to it is reported too: with 2,
        // a reach of 2 fails and 2.1 passes. DamageRadius counts as reach only for area moves. One
        // move adds at most one such problem, even if several fields are too short.
        if (isAtMost("AttackDistance", stop) || isAtMost("AttackRange", stop) || isAtMost("ThrowingDistance", stop) ||
            isAtMost("Distance", stop) || (move.As<AoeNpcAttackStateConfig>() && isAtMost("DamageRadius", stop)))
            problems.Add("FollowConfig", Format("OptimalAttackDistance must be below the reach of {0}", kind));
        if (isAtMost("ShotsAmount", 0)) problems.Add("AttackStates", Format("ShotsAmount of {0} must be at least 1", kind));
    }
}

} // namespace Vantor
