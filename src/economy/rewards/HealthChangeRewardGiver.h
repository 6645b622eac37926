#pragma once

#include "core/Core.h"
#include "economy/rewards/HitReward.h"
#include "platform/scene/Object.h"

#include <vector>

namespace Vantor {

struct HealthChangedContext;

// Drops a set of rewards for each further share of health that a unit loses, and one at its death. The unit's creator owns it and
// subscribes OnHealthChanged to the unit's HealthChanged.
class HealthChangeRewardGiver : public Owner {
public:
    // The reward is a content record: it must outlive the giver.
    HealthChangeRewardGiver(const HitReward& healthToReward, Object& spawnTransform, float yOffset)
        : _reward(healthToReward), _spawnTransform(spawnTransform), _yOffset(yOffset) {}

    void OnHealthChanged(const HealthChangedContext& ctx);
    void SpawnReward(float lastPercentage, float newPercentage) const;
    static int CountHitRewards(int timesForFullHealth, float beforePercentage, float newPercentage); // sets to drop

private:
    void CreateFlyReward(const Reward& reward) const;

    const HitReward& _reward;
    Ref<Object> _spawnTransform;
    float _yOffset; // m
    float _lastHealth = 1;
};

// The giver of bandits that have hit rewards.
class CharacterHealthRewardGiver final : public HealthChangeRewardGiver {
public:
    static constexpr float YSpawnOffset = 0.5f; // m

    CharacterHealthRewardGiver(const HitReward& healthToRewards, Object& spawnTransform)
        : HealthChangeRewardGiver(healthToRewards, spawnTransform, YSpawnOffset) {}
};

} // namespace Vantor
