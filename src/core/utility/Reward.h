#pragma once

#include "core/persistence/InventoryState.h"
#include "core/persistence/ResourceType.h"

#include <span>
#include <vector>

namespace Vantor {

enum class RewardType { Resource = 0, Weapon = 2, HealthPack = 4, Bat = 10 };

// What every source of gain produces and every pick-up credits. In content: {ResourceType: Plank, Amount: 5}.
struct Reward {
    Vantor::RewardType RewardType = Vantor::RewardType::Resource;
    Vantor::ResourceType ResourceType = Vantor::ResourceType::Dollar;
    WeaponSpecification Weapon{};
    int Amount = 0; // units of a resource; percent of the full health for a health pack

    static Reward CreateWithResource(Vantor::ResourceType type, int amount) { return {.ResourceType = type, .Amount = amount}; }

    static Reward CreateWithWeaponSpecification(const WeaponSpecification& specification) {
        return {.RewardType = Vantor::RewardType::Weapon, .Weapon = specification};
    }

    Reward WithAmount(int amount) const { return {RewardType, ResourceType, Weapon, amount}; }

    bool IsResource() const { return RewardType == Vantor::RewardType::Resource; }

    bool IsWeapon() const { return RewardType == Vantor::RewardType::Weapon; }

    bool ShouldShowAmount() const { return IsResource() || RewardType == Vantor::RewardType::HealthPack; } // not used in this city
};

// Groups by reward type in order of first appearance, and sums the resources by kind.
std::vector<Reward> MergeSimilar(std::span<const Reward> rewards); // not used in this city
std::vector<Reward> MergeResourceRewards(std::span<const Reward> rewards); // treats every entry as a resource
std::vector<Reward> MultiplyResourceRewardsAmount(std::span<const Reward> rewards, int multiplier); // not used in this city
int GetTotalResourceAmount(std::span<const Reward> rewards, ResourceType resourceType); // whatever the reward type

} // namespace Vantor
