#pragma once

#include "core/Core.h"
#include "core/persistence/InventoryState.h"
#include "core/persistence/ResourceType.h"
#include "core/random/WeightedValue.h"
#include "platform/base/Random.h"
#include "platform/content/Content.h"

#include <array>
#include <vector>

namespace Vantor {

using WeightedRarity = WeightedValue<Rarity>;
using RewardAmountRange = std::array<int, 2>; // the first is included, the second is not; [3, 3] gives 3

int DrawAmount(RandomSource& random, RewardAmountRange range); // a reversed range throws OutOfRange

enum class RewardGeneratorEntryType { Resource, DefiniteWeapon, GeneratedWeapon, Blueprints };

struct WeaponGenerationConfig {
    std::vector<WeightedRarity> RarityWeights{};
};

// One line of a reward table. Each line is rolled on its own.
struct RewardGeneratorConfigEntry {
    RewardGeneratorEntryType EntryType = RewardGeneratorEntryType::Resource;
    float Probability = 0; // 0 to 1
    std::vector<Vantor::ResourceType> PossibleBlueprints{};
    Vantor::ResourceType ResourceType = Vantor::ResourceType::Dollar;
    RewardAmountRange AmountRange{}; // of resources and blueprints
    WeaponSpecification Weapon{}; // of a definite weapon
    Vantor::WeaponGenerationConfig WeaponGenerationConfig{};
    bool IsWeaponGenerationAdaptationEnabled = true; // whether the player's recent luck changes the weights
};

// A reward table, embedded in the configs of gangs, bandits and chests.
struct RewardGeneratorConfig {
    std::vector<RewardGeneratorConfigEntry> Entries;
};

// A resource line of a roll chest.
struct ResourceGeneratorConfigEntry {
    Vantor::ResourceType ResourceType = Vantor::ResourceType::Dollar;
    RewardAmountRange AmountRange{};
};

void Check(const RewardGeneratorConfigEntry& entry, Problems& problems);
void Check(const ResourceGeneratorConfigEntry& entry, Problems& problems);

} // namespace Vantor
