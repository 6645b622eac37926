#pragma once

#include "core/Core.h"
#include "core/utility/Reward.h"
#include "core/utility/TimeSpanExtensions.h"
#include "economy/rewards/RewardGeneratorConfig.h"

#include <span>
#include <string>
#include <vector>

namespace Vantor {

struct RewardGenerationState;

// Tunes the player's luck with legendary weapons. Counts are generated weapons.
struct WeaponRewardGeneratorAdaptationConfig {
    struct RarityWeightsOverride {
        std::vector<WeightedRarity> RarityWeights;
    };

    int LegendarySkipPeriodGenerationCount = 0; // after a legendary one, during which no other can drop
    int LegendaryImprovePeriodDelayGenerationCount = 0; // without a legendary one, before the weights begin to shift
    int LegendaryGuaranteedAppPauseDurationHours = 0; // an absence this long guarantees one
    std::vector<WeightedRarity> LegendaryImprovePeriodWeightsDelta; // added with each further weapon
    std::vector<RarityWeightsOverride> GameStartRarityWeights; // fixed tables for the first weapons of a game

    int GetGameStartRaritiesGenerationCount() const { return static_cast<int>(GameStartRarityWeights.size()); }

    bool IsLegendaryWeaponGuaranteed(TimeSpan appPauseDuration) const;
    std::vector<WeightedRarity> GetLegendaryImprovePeriodRarityWeights(std::span<const WeightedRarity> source, int multiplier) const;
};

// Rolls a rarity, adapted to the player's recent luck, and picks a weapon of it from a family that was not given lately.
class GeneratedWeaponRewardGenerator final : public Owner {
public:
    GeneratedWeaponRewardGenerator(const WeaponRewardGeneratorAdaptationConfig& adaptationConfig, RewardGenerationState& state)
        : _adaptationConfig(adaptationConfig), _state(state) {}

    void Init(); // subscribes to the app's pauses
    Reward Generate(const RewardGeneratorConfigEntry& entry);
    void RememberFamily(std::string_view weaponId); // the next two picks avoid it
    void ScheduleLegendaryWeaponGenerationIfNeeded(TimeSpan appPauseDuration);

    bool IsGameStartAdaptationActive(int count) const { return count < _adaptationConfig.GetGameStartRaritiesGenerationCount(); }

    std::vector<WeightedRarity> GetAdaptiveRarityWeights(std::span<const WeightedRarity> source) const; // for the next weapon
    static Rarity RollRarity(std::span<const WeightedRarity> table);

private:
    static constexpr size_t MaxIgnored = 2; // families

    const std::string& PickWeapon(Rarity rarity) const; // its id

    const WeaponRewardGeneratorAdaptationConfig& _adaptationConfig;
    RewardGenerationState& _state;
};

Reward CreateNewWeaponReward(const std::string& weaponId, Rarity rarity); // level 0, no upgrades, no addons

} // namespace Vantor
