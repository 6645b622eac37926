/*
 * Rolls a reward table line by line: a chance decides whether a line counts, GenerateEntry turns
 * it into a reward by its type, and the result joins the list. Weapon lines go through the one
 * weapon generator, which OnAwake creates over the saved state, so no table can be rolled before
 * that.
 */
#include "economy/rewards/RewardGeneratorService.h"

#include "core/persistence/StateServices.h"
#include "core/utility/ArrayExtensions.h"
#include "core/utility/CollectionExtensions.h"
#include "platform/base/Text.h"

namespace Vantor {

void RewardGeneratorService::OnAwake() {
    // The generator keeps references to the config and the saved state, so both must outlive it.
    _generatedWeaponRewardGenerator =
        Make<GeneratedWeaponRewardGenerator>(Content::Only<WeaponRewardGeneratorAdaptationConfig>(), SavedGame().RewardGenerationState);
    _generatedWeaponRewardGenerator->Init();
}

std::vector<Reward> RewardGeneratorService::Generate(std::span<const RewardGeneratorConfigEntry> entries, int) {
    std::vector<Reward> rewards;
    for (const RewardGeneratorConfigEntry& entry : entries) {
        if (entry.Probability < _random.Fraction()) continue;
        // Blueprint lines look at what earlier lines of this roll gave, so the order of the
        // entries matters.
        std::optional<Reward> reward = GenerateEntry(entry, rewards);
        // A range such as [0, 3] can draw 0, and an empty resource reward is dropped here.
        if (reward && !(reward->IsResource() && reward->Amount == 0)) rewards.push_back(std::move(*reward));
    }
    return rewards;
}

std::optional<Reward> RewardGeneratorService::GenerateEntry(const RewardGeneratorConfigEntry& entry, std::span<const Reward> rewardsSoFar) {
    switch (entry.EntryType) {
    case RewardGeneratorEntryType::Resource: return Reward::CreateWithResource(entry.ResourceType, DrawAmount(_random, entry.AmountRange));
    case RewardGeneratorEntryType::DefiniteWeapon:
        // A fixed weapon also counts as given, so that generated ones after it come from other
        // families.
        _generatedWeaponRewardGenerator->RememberFamily(entry.Weapon.WeaponID);
        return Reward::CreateWithWeaponSpecification(entry.Weapon);
    case RewardGeneratorEntryType::GeneratedWeapon: return _generatedWeaponRewardGenerator->Generate(entry);
    case RewardGeneratorEntryType::Blueprints: return GenerateBlueprints(entry, rewardsSoFar);
    }
    // Reached only by a number outside the enum, for example from damaged content.
    throw OutOfRange(Format("EntryType: {0}", static_cast<int>(entry.EntryType)));
}

// Gives nothing once this roll has given every possible kind.
std::optional<Reward> RewardGeneratorService::GenerateBlueprints(
    const RewardGeneratorConfigEntry& entry, std::span<const Reward> rewardsSoFar) {
    std::vector<ResourceType> remaining = entry.PossibleBlueprints;
    for (const Reward& reward : rewardsSoFar) RemoveFirst(remaining, reward.ResourceType);
    if (remaining.empty()) return {};
    ResourceType type = GetRandom(entry.PossibleBlueprints);
    return Reward::CreateWithResource(type, DrawAmount(_random, entry.AmountRange));
}

} // namespace Vantor
