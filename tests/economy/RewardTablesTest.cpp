/*
 * Checks the arithmetic and the odds behind rewards: merging and splitting lists, sets earned by
 * damage, respect ranks, weapon rarity, the wallet, gang tables and roll chests. The plain tests
 * call functions on values built in place, while those on RewardTables also use the stage's
 * content, services and saved GameState. Random results are mostly judged by averages over 100000
 * draws. Lists are compared as text made by InWords, so a failure prints the whole list and its
 * order counts.
 */
#include "combat/weapons/WeaponConfigCollection.h"
#include "core/persistence/ResourceService.h"
#include "core/persistence/StateServices.h"
#include "economy/progression/RespectConfig.h"
#include "economy/rewards/BanditKillRewardService.h"
#include "economy/rewards/HealthChangeRewardGiver.h"
#include "economy/rewards/RewardApplyService.h"
#include "economy/rewards/RewardGeneratorService.h"
#include "economy/rewards/RollRewardGeneratorService.h"
#include "support/PlayerStage.h"

#include <climits>
#include <numeric>

namespace Vantor {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::ThrowsMessage;

namespace {

// An amount is written for resources alone, so a health pack of 25 reads just "HealthPack; ".
std::string InWords(std::span<const Reward> rewards) {
    std::string text;
    for (const Reward& reward : rewards)
        text += reward.IsResource() ? Format("{0} {1}; ", reward.ResourceType, reward.Amount) : Format("{0}; ", reward.RewardType);
    return text;
}

std::string InWords(std::span<const WeightedRarity> table) {
    std::string text;
    for (const WeightedRarity& row : table) text += Format("{0} {1}; ", row.Value, row.Weight);
    return text;
}

class RewardTables : public PlayerStage {
protected:
    static GameState& Game() { return Services::Get<GameStateService>().GetGameState(); }

    static RewardGeneratorService& Generator() { return Services::Get<RewardGeneratorService>(); }

    // The odds expected below are those of this table in the content, so changing it there means
    // changing the numbers here.
    static const RewardGeneratorConfig& Razors() {
        return *Content::Only<BanditKillRewardsConfig>().GetRewardGeneratorConfig(GangType::Razors);
    }
};

} // namespace

TEST(Rewards, MergeByFirstAppearance) {
    auto resource = Reward::CreateWithResource;
    Reward weapon = Reward::CreateWithWeaponSpecification({}), pack{.RewardType = RewardType::HealthPack, .Amount = 25};
    std::vector mixed{
        resource(ResourceType::Dollar, 10), weapon, resource(ResourceType::Screw, 3), pack, resource(ResourceType::Dollar, 5)};
    // Rewards are grouped by type in order of first appearance, and the first one here is a
    // resource, so Screw moves ahead of the weapon. In the next check the weapon comes first and
    // stays first.
    EXPECT_EQ(InWords(MergeSimilar(mixed)), "Dollar 15; Screw 3; Weapon; HealthPack; ");
    EXPECT_EQ(InWords(MergeSimilar(std::span(mixed).subspan(1, 2))), "Weapon; Screw 3; ");
    // The pack names no resource type, yet its 25 counts as Dollar: 2 * (10 + 5) + 25 = 55.
    EXPECT_EQ(GetTotalResourceAmount(MultiplyResourceRewardsAmount(mixed, 2), ResourceType::Dollar), 55); // the pack is not doubled
}

TEST(Rewards, SplitIntoAtMostNineteenSteps) {
    // The results fit a step of amount / 10 in whole numbers, at least 1, with the remainder added
    // to the last step. 25 gives steps of 2, twelve of them, the last being 3; 19 still goes by
    // ones, and 20 drops to ten steps of 2.
    EXPECT_THAT(RewardApplyService::SplitIntoSteps(25), ElementsAre(2, 2, 2, 2, 2, 2, 2, 2, 2, 2, 2, 3));
    for (auto [amount, steps] : {std::pair{0, 0}, {1, 1}, {15, 15}, {19, 19}, {20, 10}, {100, 10}, {1000, 10}})
        EXPECT_EQ(RewardApplyService::SplitIntoSteps(amount).size(), steps) << amount;
    for (int amount = 0; amount < 2000; ++amount) {
        auto steps = RewardApplyService::SplitIntoSteps(amount);
        ASSERT_EQ(std::accumulate(steps.begin(), steps.end(), 0), amount);
    }
}

TEST(Rewards, OneSetForEachLostShareOfHealth) {
    struct Case {
        int Segments;
        float Before, After;
        int Sets;
    };

    // Four segments put borders at 0.75, 0.5, 0.25 and 0, and each border crossed downwards pays
    // one set. From 0.3 to 0 crosses two; healing crosses none. With one segment the only border
    // is 0, so nothing is paid before death.
    for (Case one : {Case{4, 1, 0.8f, 0}, {4, 0.8f, 0.74f, 1}, {4, 0.74f, 0.3f, 1}, {4, 0.3f, 0, 2}, {4, 1, 0, 4}, {4, 0.3f, 0.9f, 0},
             {4, 0, 0, 0}, {1, 1, 0.1f, 0}, {1, 0.1f, 0, 1}})
        EXPECT_EQ(HealthChangeRewardGiver::CountHitRewards(one.Segments, one.Before, one.After), one.Sets)
            << one.Before << " " << one.After;
}

TEST(Respect, RanksAreCumulative) {
    RespectConfig config{{100, 200, 300}};
    // The steps 100, 200 and 300 add up to borders at 100, 300 and 600. At 299 the progress is
    // (299 - 100) / 200 = 0.995, and past the last border it stays 1.
    for (auto [respect, rank, progress] :
        {std::tuple{0, 0, 0.0f}, {99, 0, 0.99f}, {100, 1, 0}, {299, 1, 0.995f}, {600, 3, 1}, {700, 3, 1}}) {
        EXPECT_EQ(config.GetRank(respect), rank);
        EXPECT_FLOAT_EQ(config.GetNextRankPercentage(respect), progress);
    }
    EXPECT_EQ(config.GetRespect(5), 600);
    EXPECT_EQ(RespectConfig().GetNextRankPercentage(5), 1);
}

TEST_F(RewardTables, LegendaryLuckFollowsTheStartTheSkipAndTheImprovement) {
    WeaponRewardGeneratorAdaptationConfig config{
        3, 5, 24, {{Rarity::Legendary, 2}, {Rarity::Common, -10}}, {{{{Rarity::Epic, 1}}}, {}, {}}};
    const WeightedRarity source[] = {{Rarity::Common, 50}, {Rarity::Rare, 10}, {Rarity::Legendary, 4}};
    const char* plain = "Common 50; Rare 10; Legendary 4; ";
    // The start table for count 0 wins even over a scheduled legendary. Counts 1 to 4 past the
    // latest legendary drop that row and share its weight of 4 equally, 2 to each other row. At 9
    // one improvement applies; at 22 it is six, so Legendary is 4 + 6 * 2 = 16 and Common, 50 -
    // 60, stops at 0.
    for (auto [count, latest, isScheduled, table] :
        {std::tuple{0, 0, true, "Epic 1; "}, {3, 0, false, plain}, {8, 0, false, plain}, {9, 0, false, "Common 40; Rare 10; Legendary 6; "},
            {11, 10, false, "Common 52; Rare 12; "}, {14, 10, false, "Common 52; Rare 12; "}, {15, 10, false, plain},
            {22, 10, false, "Common 0; Rare 10; Legendary 16; "}, {11, 10, true, "Legendary 1; "}}) {
        RewardGenerationState state{count, latest, isScheduled};
        GeneratedWeaponRewardGenerator generator(config, state);
        EXPECT_EQ(InWords(generator.GetAdaptiveRarityWeights(source)), table) << count;
    }

    // Two weapons are too few and 23.9 hours too short; scheduling takes both three weapons and a
    // full 24 hours. The generator writes its answer into the state it was given.
    for (auto [count, hours, isScheduled] : {std::tuple{2, 100.0, false}, {3, 23.9, false}, {3, 24.0, true}}) {
        RewardGenerationState state{count};
        GeneratedWeaponRewardGenerator generator(config, state);
        Game().AppSessionsState.LatestAppPauseTimestamp = 1;
        generator.ScheduleLegendaryWeaponGenerationIfNeeded(TimeSpan(hours * 3600));
        generator.ScheduleLegendaryWeaponGenerationIfNeeded(TimeSpan(1)); // a short pause takes nothing back
        EXPECT_EQ(state.IsLegendaryWeaponGenerationScheduled, isScheduled);
        EXPECT_EQ(Game().AppSessionsState.LatestAppPauseTimestamp, isScheduled ? 0 : 1); // or it would promise another one
    }
}

TEST_F(RewardTables, TheWalletChecksAndAnnounces) {
    auto& wallet = Services::Get<ResourceService>();
    Owner listener;
    std::string heard;
    wallet.AmountSet.Subscribe(listener, [&](ResourceType, int total) { heard += Format("={0} ", total); });
    wallet.AmountChanged.Subscribe(listener, [&](ResourceType, int change) { heard += Format("{0} ", change); });
    wallet.Add(ResourceType::Gear, 20);
    wallet.Add(ResourceType::Gear, 0);
    EXPECT_THAT([&] { wallet.Spend(ResourceType::Gear, 50); }, ThrowsMessage<OutOfRange>(HasSubstr("Trying to spend 50 from 20")));
    EXPECT_THAT([&] { wallet.Add(ResourceType::Gear, -1); }, ThrowsMessage<OutOfRange>(HasSubstr("Negative values are not supported")));
    wallet.Spend(ResourceType::Gear, 20);
    // A change is announced before the new total, whatever the order of subscription. Adding 0 and
    // both refused calls stay silent, and the refused spending leaves the 20 in place for the next
    // one.
    EXPECT_EQ(heard, "20 =20 -20 =0 ");

    // The sum would pass INT_MAX by 4, so the wallet stops at the limit instead of wrapping round
    // to a negative amount.
    wallet.Add(ResourceType::Gold, INT_MAX - 1);
    wallet.Add(ResourceType::Gold, 5);
    EXPECT_EQ(wallet.Get(ResourceType::Gold), INT_MAX);
    EXPECT_EQ(TryToResourceType("METALTIER2"), ResourceType::MetalTier2);
    EXPECT_EQ(TryToResourceType("metaltier2"), std::nullopt);
    EXPECT_EQ(NotEnoughText(ResourceType::MetalTier2), "NOT ENOUGH METAL TIER 2");
}

TEST_F(RewardTables, OddsOfAGangsTable) {
    // The tolerances are about five standard deviations wide. For Screw one deviation is sqrt(0.4
    // * 0.6 / 100000), about 0.0015, so with fewer draws they would have to grow.
    constexpr double Draws = 100000;
    OrderedMap<ResourceType, double> times, amounts;
    double weapons = 0;
    for (int i = 0; i < Draws; ++i) {
        for (const Reward& reward : Generator().Generate(Razors())) {
            weapons += reward.IsWeapon();
            times[reward.ResourceType] += reward.IsResource();
            amounts[reward.ResourceType] += reward.Amount;
        }
    }
    EXPECT_EQ(times[ResourceType::Dollar], Draws);
    EXPECT_NEAR(amounts[ResourceType::Dollar] / Draws, 15, 0.05); // 10 to 20
    EXPECT_NEAR(times[ResourceType::Screw] / Draws, 0.4, 0.008);
    EXPECT_NEAR(amounts[ResourceType::Screw] / times[ResourceType::Screw], 1.5, 0.015);
    EXPECT_NEAR(amounts[ResourceType::BlueprintPistol] / Draws, 0.3, 0.008);
    EXPECT_NEAR(weapons / Draws, 0.05, 0.004);
    EXPECT_EQ(Game().RewardGenerationState.WeaponGenerationCount, weapons);
}

// The chance of a legendary weapon by the number of others since the last one: none for four, the table's for two, then rising.
TEST_F(RewardTables, OddsOfLegendaryWeaponsAndNoFamilyTwiceInThree) {
    RewardGeneratorConfigEntry entry = Razors().Entries.back();
    // With a probability of 1 each call yields a weapon, so at(0) holds and i counts weapons.
    entry.Probability = 1;
    std::array<double, 9> reached{}, won{};
    std::vector<WeaponDropType> families;
    std::optional<size_t> since;
    for (int i = 0; i < 100000; ++i) {
        WeaponSpecification weapon = Generator().Generate(std::span(&entry, 1)).at(0).Weapon;
        bool isLegendary = weapon.Rarity == Rarity::Legendary;
        if (i < 3) ASSERT_EQ(weapon.Rarity, i < 2 ? Rarity::Common : Rarity::Uncommon);
        // The draw is booked under the count of others before it, so this must come before since
        // is updated. Until the first legendary since is empty, which keeps the special start out
        // of the odds.
        if (since && *since < reached.size()) ++reached[*since], won[*since] += isLegendary;
        since = isLegendary ? 0 : since.transform([](size_t others) { return others + 1; });

        families.push_back(Content::Only<WeaponConfigCollection>().GetWeaponDropType(weapon.WeaponID));
        if (i >= 2) ASSERT_TRUE(families[i] != families[i - 1] && families[i] != families[i - 2]);
    }
    // The fractions fit a table of 100 with 10 for Legendary, where each improvement adds 2 to it
    // and takes 10 elsewhere: 12 of 92, 14 of 84, 16 of 76. A chance of 0 gets no tolerance.
    std::array expected{0.0, 0.0, 0.0, 0.0, 0.1, 0.1, 12.0 / 92, 14.0 / 84, 16.0 / 76};
    for (size_t i = 0; i < expected.size(); ++i) EXPECT_NEAR(won[i] / reached[i], expected[i], expected[i] > 0 ? 0.025 : 0) << i;
}

TEST_F(RewardTables, EmptyAmountsAndSecondBlueprintsAreDropped) {
    // The upper end of a range is left out, so {0, 1} can only give 0, while equal ends such as
    // {2, 2} give that number.
    RewardGeneratorConfigEntry nothing{.Probability = 1, .AmountRange = {0, 1}};
    RewardGeneratorConfigEntry blueprints{RewardGeneratorEntryType::Blueprints, 1, {ResourceType::BlueprintPistol}, {}, {2, 2}};
    EXPECT_EQ(InWords(Generator().Generate(std::vector{nothing, blueprints, blueprints})), "BlueprintPistol 2; ");
}

TEST_F(RewardTables, ARollChestUsesItsBandAndTheRowOfEachRoll) {
    auto row = [](float first, float second) {
        return RollRewardConfig::RollProbabilities{{{Rarity::Rare, first}, {Rarity::Rare, second}}};
    };
    // A value of 0 selects the band marked 5, and 10 the band marked 10. In the first band the
    // rows belong to the first and second roll, and later rolls keep using the last row.
    RollChestRewardConfig config{"", {{5, {{ResourceType::Gear, {3, 3}}}, {{row(1, 0), row(0, 0)}}}, {10, {}, {{row(3, 1)}}}}};
    auto& rolls = Services::Get<RollRewardGeneratorService>();
    rolls.SetConfig(config, 0);
    for (int i = 0; i < 50; ++i) {
        auto slots = rolls.GeneratePossibleRewards();
        ASSERT_NE(slots.at(0).Weapon.WeaponID, slots.at(1).Weapon.WeaponID);
    }
    EXPECT_EQ(rolls.RollIndex(0, 0), 0);
    EXPECT_EQ(rolls.RollIndex(0, 7), 1); // all weights 0: the last slot
    EXPECT_EQ(InWords(rolls.GenerateRewards(rolls.GeneratePossibleRewards()[0])), "Weapon; Gear 3; ");
    // Chest weapons are not entered in the list of last given weapons.
    EXPECT_FALSE(Game().RewardGenerationState.LastGivenWeaponConfigIds.size());

    rolls.SetConfig(config, 10);
    double seconds = 0;
    // The index is 0 or 1, so the sum counts wins of the second slot, expected at 1 / (3 + 1).
    for (int i = 0; i < 100000; ++i) seconds += rolls.RollIndex(0, 0);
    EXPECT_NEAR(seconds / 100000, 0.25, 0.007);
}

} // namespace Vantor
