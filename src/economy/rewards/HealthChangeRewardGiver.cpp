/*
 * Turns health reports into flying rewards: each report is compared with the one before, the
 * borders between shares that were crossed downward are counted, and one set of rewards is spawned
 * for each.
 */
#include "economy/rewards/HealthChangeRewardGiver.h"

#include "economy/collectables/CollectablesService.h"
#include "units/model/Unit.h"

#include <algorithm>
#include <cmath>

namespace Vantor {

void Check(const HitReward& reward, Problems& problems) {
    if (reward.TimesForFullHealth < 1) problems.Add("TimesForFullHealth", "must be at least 1");
}

void HealthChangeRewardGiver::OnHealthChanged(const HealthChangedContext& ctx) {
    SpawnReward(std::exchange(_lastHealth, ctx.NewHealthPercentage), ctx.NewHealthPercentage);
}

// A heal that reaches a dead unit reports no health again. That is not a second death.
int HealthChangeRewardGiver::CountHitRewards(int timesForFullHealth, float beforePercentage, float newPercentage) {
    constexpr float Dead = 0.000001f;
    float segment = 1.0f / static_cast<float>(timesForFullHealth);
    auto segmentOf = [&](float health) { return static_cast<int>(std::floor(health / segment)); };
    // Full health belongs to the top share, or the first scratch would already pay. With 4 shares,
    // a fall from 1 to 0.6 gives 3 - 2 = 1 set, and a fall from 1 to 0 gives 3, plus 1 for the
    // death. A heal makes the difference negative, which ends as 0 sets.
    int crossed = std::min(segmentOf(beforePercentage), timesForFullHealth - 1) - segmentOf(newPercentage);
    bool hasDied = newPercentage < Dead && beforePercentage >= Dead;
    return std::max(0, crossed + hasDied);
}

void HealthChangeRewardGiver::SpawnReward(float lastPercentage, float newPercentage) const {
    for (int sets = CountHitRewards(_reward.TimesForFullHealth, lastPercentage, newPercentage); sets > 0; --sets)
        for (const Reward& reward : _reward.Rewards) CreateFlyReward(reward);
}

void HealthChangeRewardGiver::CreateFlyReward(const Reward& reward) const {
    Services::Get<CollectablesService>().CreateFreeFlightReward(
        {.Reward = reward, .Position = _spawnTransform->Position() + WorldUp * _yOffset, .BatchCount = reward.Amount});
}

} // namespace Vantor
