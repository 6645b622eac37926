/*
 * Draws amounts for reward lines and checks the content records that describe them, so that
 * mistakes in a table are reported as problems before a roll meets them.
 */
#include "economy/rewards/RewardGeneratorConfig.h"

#include "combat/weapons/WeaponConfigCollection.h"
#include "platform/base/Log.h"
#include "platform/base/Text.h"

namespace Vantor {

int DrawAmount(RandomSource& random, RewardAmountRange range) {
    // Equal ends are allowed and give that number. Otherwise the upper end is left out: [2, 5]
    // gives 2, 3 or 4.
    if (range[0] > range[1]) throw OutOfRange(Format("AmountRange: {0} is greater than {1}", range[0], range[1]));
    return random.Range(range[0], range[1]);
}

static void CheckAmountRange(RewardAmountRange range, Problems& problems) {
    if (range[0] < 0 || range[0] > range[1]) problems.Add("AmountRange", "must not be negative, and the smaller number comes first");
}

void Check(const RewardGeneratorConfigEntry& entry, Problems& problems) {
    CheckAmountRange(entry.AmountRange, problems);
    if (entry.Probability < 0 || entry.Probability > 1) problems.Add("Probability", "must lie between 0 and 1");
    if (entry.EntryType == RewardGeneratorEntryType::DefiniteWeapon) CheckGun(entry.Weapon, "Weapon", problems);
    auto hasWeight = [](const WeightedRarity& row) { return row.Weight > 0; };
    // Only generated weapons use the weights. An empty list is reported too, since none_of is true
    // for it.
    if (entry.EntryType == RewardGeneratorEntryType::GeneratedWeapon &&
        std::ranges::none_of(entry.WeaponGenerationConfig.RarityWeights, hasWeight))
        problems.Add("WeaponGenerationConfig", "needs a rarity with a weight above 0");
}

void Check(const ResourceGeneratorConfigEntry& entry, Problems& problems) { CheckAmountRange(entry.AmountRange, problems); }

} // namespace Vantor
