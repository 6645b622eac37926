/*
 * Combines and scales lists of rewards, returning new lists and leaving the input untouched.
 * MergeSimilar groups by reward type and passes just the resource group to MergeResourceRewards,
 * so two weapons stay two entries.
 */
#include "core/utility/Reward.h"

#include "core/Core.h"

namespace Vantor {

std::vector<Reward> MergeResourceRewards(std::span<const Reward> rewards) {
    std::vector<Reward> merged;
    for (const Reward& reward : rewards) {
        // The pointer leads into merged and is used before the next push_back, which could move
        // the elements.
        if (Reward* sum = FindBy(merged, reward.ResourceType, &Reward::ResourceType))
            sum->Amount += reward.Amount;
        else
            merged.push_back(Reward::CreateWithResource(reward.ResourceType, reward.Amount));
    }
    return merged;
}

std::vector<Reward> MergeSimilar(std::span<const Reward> rewards) {
    OrderedMap<RewardType, std::vector<Reward>> groups;
    for (const Reward& reward : rewards) groups[reward.RewardType].push_back(reward);

    std::vector<Reward> merged;
    for (auto& [type, group] : groups) {
        // Dollar 5, a weapon and Dollar 3 become Dollar 8 and the weapon.
        if (type == RewardType::Resource) group = MergeResourceRewards(group);
        merged.insert(merged.end(), group.begin(), group.end());
    }
    return merged;
}

std::vector<Reward> MultiplyResourceRewardsAmount(std::span<const Reward> rewards, int multiplier) {
    std::vector<Reward> multiplied(rewards.begin(), rewards.end());
    for (Reward& reward : multiplied)
        if (reward.IsResource()) reward.Amount *= multiplier;
    return multiplied;
}

// Weapon rewards from CreateWithWeaponSpecification have Dollar as their default resource but an
// amount of 0, so they add nothing to the total.
int GetTotalResourceAmount(std::span<const Reward> rewards, ResourceType resourceType) {
    int total = 0;
    for (const Reward& reward : rewards)
        if (reward.ResourceType == resourceType) total += reward.Amount;
    return total;
}

} // namespace Vantor
