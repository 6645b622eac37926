/*
 * Measures chances by repetition: a roll function passed in by the caller is run 1000 times, the
 * outcomes are counted, and the percentages are logged and returned as text.
 */
#include "economy/rewards/RewardsTester.h"

#include "core/logging/Logger.h"

namespace Vantor {

static constexpr int TestedRolls = 1000;

static std::string LogReport(std::string report) {
    Services::Get<LoggerFactory>().Create<RewardsTester>().Log("{0}", report);
    return report;
}

// A whole of 0 gives 0, which covers a test that produced no weapons.
static int RoundedPercent(int part, int whole) { return whole > 0 ? int(RoundEven(float(part * 100) / float(whole))) : 0; }

std::string RewardsTester::TestRollIndex(Slots slots, const std::function<int(Slots)>& rollIndexFunc) const {
    std::vector<int> counts(slots.size());
    // An index outside the slots is not counted, so the reported chances then add up to less than
    // 100.
    for (int roll = 0; roll < TestedRolls; ++roll)
        if (int index = rollIndexFunc(slots); index >= 0 && index < std::ssize(counts)) ++counts[size_t(index)];
    std::string report;
    // The percentage is cut, not rounded: 339 hits of 1000 show as 33.
    for (size_t i = 0; i < counts.size(); ++i)
        report += Format("Slot {0}: roll chance {1}%!", i, int(float(counts[i]) / TestedRolls * 100));
    return LogReport(report);
}

std::string RewardsTester::TestRollPossibleRewards(
    Slots slots, const std::function<Reward(Rarity, std::span<const Reward>)>& generate) const {
    std::string reports;
    for (const WeightedRarity& slot : slots) {
        std::vector<Reward> rewards;
        // The list of earlier rewards is empty each time, so the rolls do not influence one
        // another.
        for (int roll = 0; roll < TestedRolls; ++roll) rewards.push_back(generate(slot.Value, {}));
        reports += NotifyAboutDrop(TestedRolls, rewards);
    }
    return reports;
}

std::string RewardsTester::NotifyAboutDrop(int tries, std::span<const Reward> rewards) const {
    OrderedMap<Rarity, int> counts;
    int weapons = 0;
    for (const Reward& reward : rewards)
        if (reward.IsWeapon()) ++counts[reward.Weapon.Rarity], ++weapons;
    std::string report = Format("WeapDropChance:{0:D2}\n", RoundedPercent(weapons, tries));
    // Shares of the weapons, not of the tries: with 500 weapons in 1000 tries, 250 of one rarity
    // show as 50.
    for (const auto& [rarity, count] : counts) report += Format("  Rarity:{0}={1:D2}\n", rarity, RoundedPercent(count, weapons));
    return LogReport(report);
}

} // namespace Vantor
