/*
 * Runs a roll chest, from the config entry for a level to the final rewards. SetConfig must come
 * first, since Entry throws without it. GeneratePossibleRewards then makes one weapon for each
 * slot of the first row, RollIndex picks a slot by weight, and GenerateRewards adds the resource
 * lines to the chosen reward. With the developer switch on, the first two also run the tester,
 * which draws from the random source as well.
 */
#include "economy/rewards/RollRewardGeneratorService.h"

#include "combat/weapons/WeaponConfigCollection.h"
#include "core/random/WeightedEnumerableExtensions.h"
#include "core/utility/DeveloperSwitch.h"
#include "economy/rewards/GeneratedWeaponRewardGenerator.h"
#include "economy/rewards/RewardsTester.h"
#include "platform/base/Log.h"

#include <algorithm>

namespace Vantor {

const RollChestRewardConfig::ConfigEntry& RollChestRewardConfig::GetConfigEntry(int level) const {
    if (Entries.empty()) throw OutOfRange("A roll chest without entries");
    // Finds the first entry that is still too high and steps back by one, which relies on
    // ascending order. With MinLevels 1, 5 and 10, level 7 gets the entry of 5 and level 12 that
    // of 10. A level below the first entry gets the first.
    auto above = std::ranges::find_if(Entries, [&](const ConfigEntry& entry) { return level < entry.MinLevel; });
    return above == Entries.begin() ? *above : *std::prev(above);
}

void Check(const RollRewardConfig& config, Problems& problems) {
    if (config.ProbabilitiesPerRoll.empty()) problems.Add("ProbabilitiesPerRoll", "needs a row");
    for (const auto& row : config.ProbabilitiesPerRoll) {
        // The first row supplies the weapons on show, so a longer later row could roll an index
        // that has no weapon.
        if (row.Slots.empty() || row.Slots.size() > config.ProbabilitiesPerRoll.front().Slots.size())
            problems.Add("ProbabilitiesPerRoll", "each row needs a slot, and no more slots than the first row");
    }
}

void Check(const RollChestRewardConfig& config, Problems& problems) {
    // Equal MinLevels pass this check; the later of them is the one that gets used.
    if (config.Entries.empty() || !std::ranges::is_sorted(config.Entries, {}, &RollChestRewardConfig::ConfigEntry::MinLevel))
        problems.Add("Entries", "needs at least one, by ascending MinLevel");
}

const RollChestRewardConfig::ConfigEntry& RollRewardGeneratorService::Entry() const {
    if (!_entry) throw InvalidOperation("SetConfig comes before the first roll");
    if (_entry->RollRewardConfig.ProbabilitiesPerRoll.empty()) throw OutOfRange("A roll chest without a row of slots");
    return *_entry;
}

Reward RollRewardGeneratorService::GenerateWeaponReward(Rarity rarity, std::span<const Reward> rewards) {
    constexpr int MostPicks = 30;
    auto pool = Content::Only<WeaponConfigCollection>().GetWeapons(rarity);
    for (int pick = 1;; ++pick) {
        const std::string& id = GetRandomElement(pool).Config->Id;
        auto isSame = [&](const Reward& reward) { return reward.IsWeapon() && reward.Weapon.WeaponID == id; };
        // Repeats are avoided but not ruled out: if two slots share a rarity with a single weapon,
        // the 30th pick is accepted anyway, or the loop would never end.
        if (pick == MostPicks || std::ranges::none_of(rewards, isSame)) return CreateNewWeaponReward(id, rarity);
    }
}

std::vector<Reward> RollRewardGeneratorService::GeneratePossibleRewards() const {
    const auto& slots = Entry().RollRewardConfig.ProbabilitiesPerRoll.front().Slots;
    if (DeveloperSwitch::IsOn()) Services::Get<RewardsTester>().TestRollPossibleRewards(slots, GenerateWeaponReward);
    std::vector<Reward> rewards;
    for (const WeightedRarity& slot : slots) rewards.push_back(GenerateWeaponReward(slot.Value, rewards));
    return rewards;
}

int RollRewardGeneratorService::RollIndex(int, int rollCount) const {
    const auto& rows = Entry().RollRewardConfig.ProbabilitiesPerRoll;
    // Each further roll uses the next row, and the last row serves all rolls beyond it: with 3
    // rows, a count of 5 uses row 2.
    const auto& slots = rows[std::clamp(rollCount, 0, static_cast<int>(rows.size()) - 1)].Slots;
    if (DeveloperSwitch::IsOn()) Services::Get<RewardsTester>().TestRollIndex(slots, [](auto tested) { return RollIndex(tested); });
    return RollIndex(slots);
}

int RollRewardGeneratorService::RollIndex(std::span<const WeightedRarity> slots) {
    double sum = 0;
    for (const WeightedRarity& slot : slots) sum += slot.Weight;
    double left = sum * GameRandom().Fraction();
    // Walks through the weights until the drawn share is used up. With 70, 20 and 10, a fraction
    // of 0.75 leaves 75, then 5, then less than 0, so index 1 wins. Stopping at the last slot
    // keeps the index in range if rounding leaves a remainder.
    int index = 0, last = static_cast<int>(slots.size()) - 1;
    while (index < last && (left -= slots[index].Weight) >= 0) ++index;
    return index;
}

std::vector<Reward> RollRewardGeneratorService::GenerateRewards(const Reward& chosenReward) const {
    // The chosen reward stays first, and the resources follow in the order of the config.
    std::vector<Reward> rewards{chosenReward};
    for (const ResourceGeneratorConfigEntry& line : Entry().ResourceEntries)
        rewards.push_back(Reward::CreateWithResource(line.ResourceType, DrawAmount(GameRandom(), line.AmountRange)));
    return rewards;
}

} // namespace Vantor
