/*
 * Checks things offered in the world: reward piles for missing resources, the golden bat and
 * collectable resources. The stage's level is extended by MoreThings with spawn points whose ids
 * the tests pass to the services. Tests then move the player with Put, let time pass with Run and
 * read the outcome from NearestId, the wallet or the counters, so the distances between the placed
 * points matter.
 */
#include "construction/farming/FarmItemConfig.h"
#include "core/persistence/ResourceService.h"
#include "core/persistence/StateServices.h"
#include "economy/collectables/CollectablesService.h"
#include "economy/world_items/GoldBatService.h"
#include "economy/world_items/RewardOfferServices.h"
#include "quests/resource_lines/RewardPileService.h"
#include "support/PlayerStage.h"
#include "world/streaming/SceneRootsProvider.h"

namespace Vantor {

namespace {

class WorldItemsTest : public PlayerStage {
protected:
    // Both inside nodes lie 2 m from the bat on each axis, within its zone, and the outside one is
    // 12 m away. The bat needs two nodes, so losing either inside one is enough to remove it.
    std::string MoreThings() const override {
        return R"(
            {at: [12, 0, -12], GoldBatSpawnPoint: {id: gold, minFarmElementsToExist: 2}, children: [{name: calculationZone, scale: 8, AreaChecker: {}}]},
            {at: [10, 0, -14], FarmSpawnPoint: {id: inside_a, config: box_wood}}, {at: [14, 0, -14], FarmSpawnPoint: {id: inside_b, config: box_wood}},
            {at: [0, 0, -14], FarmSpawnPoint: {id: outside, config: box_wood}},
            {at: [-6, 1, -6], ResourceCollectableSpawnPoint: {id: own, Reward: {ResourceType: Plank, Amount: 5}}},
            {at: [6, 1, -6], ResourceCollectableSpawnPoint: {id: quest, SpawnFromQuests: true, Free: true, Reward: {ResourceType: Plank, Amount: 7}}},)";
    }

    // Only the bat service is told of the death; the node itself stays placed. An unknown id does
    // nothing.
    static void Break(std::string_view id) {
        for (const FarmSpawnPoint* node : FindAllPlaced<FarmSpawnPoint>())
            if (node->Id() == id) Services::Get<GoldBatService>().OnFarmDeath(*node);
    }
};

TEST_F(WorldItemsTest, APileOffersAllShortfallsRoundedUpOnceOneIsLargeEnough) {
    Services::Get<ResourceService>().Add(ResourceType::Plank, 10);

    struct Case {
        int Planks, Screws, RoundTo;
        std::vector<int> Offer;
    };

    // The wallet holds 10 planks. A price of 14 and 4 leaves shortfalls of 4 and 4, both under the
    // limit of 5, so there is no offer. With 13 and 40 the screws reach it, and the 3 missing
    // planks come along, rounded up to 10.
    for (const Case& one :
        std::vector<Case>{{10, 0, 10, {}}, {14, 4, 10, {}}, {13, 40, 10, {10, 40}}, {15, 0, 10, {10}}, {33, 2, 1, {23, 2}}}) {
        std::array<ResourceAmount, 2> price{{{ResourceType::Plank, one.Planks}, {ResourceType::Screw, one.Screws}}};
        std::vector<int> offer;
        for (const ResourceAmount& entry : RewardPileCalculator{5, one.RoundTo}.GetPileReward(price)) offer.push_back(entry.Amount);
        EXPECT_EQ(offer, one.Offer) << one.Planks << " " << one.Screws;
    }
}

TEST_F(WorldItemsTest, GuidanceToAPileEndsWhenThePlayerPassesItBy) {
    auto& piles = Services::Get<RewardPileService>();
    piles.ActivatePiles(std::array{ResourceAmount{ResourceType::Metal, 9}}, std::array{Vector3(-15, 0, -15)}, QuestKind::Line,
        NavigationType::QuestLine, true);
    Run(3);
    // The player first has to come near, here 7 m from the pile. Leaving for the origin, about 21
    // m away, then ends the guidance but not the pile.
    Put({-15, 0, -8});
    Run(3);
    EXPECT_TRUE(piles.HasNavigation());
    Put({});
    EXPECT_TRUE(RunUntil([&] { return !piles.HasNavigation(); }, 3));
    EXPECT_TRUE(piles.HasActiveRewardPiles());
}

TEST_F(WorldItemsTest, AGoldenBatGoesWhenTooLittleIsLeftInItsZone) {
    auto& bats = Services::Get<GoldBatService>();
    bats.TrySpawnBat("gold");
    // Read after the bat has spawned, so that its removal shows as one item less.
    int items = Services::Get<CollectablesService>().ItemCount();
    Break("outside");
    Run(0.1f);
    EXPECT_EQ(bats.NearestId(), "gold");
    Break("inside_a");
    bats.TrySpawnBat("gold");
    Run(0.1f);
    EXPECT_EQ(bats.NearestId(), "");
    EXPECT_EQ(Services::Get<CollectablesService>().ItemCount(), items - 1);
}

TEST_F(WorldItemsTest, NodesBrokenBeforeTheQuestAsksCountToo) {
    // No bat exists yet, so the service has to remember this death until the quest asks.
    Break("inside_b");
    Services::Get<GoldBatService>().TrySpawnBat("gold");
    EXPECT_FALSE(Services::Get<GoldBatService>().IsOffered("gold"));
}

TEST_F(WorldItemsTest, AQuestsItemComesWhenAskedForAndPaysOnce) {
    auto& offers = Services::Get<ResourceRewardedCollectablesService>();
    Put({6, 0, -5});
    EXPECT_EQ(offers.NearestId(), "own");
    // Asking twice in a row must not place two items, and asking again after the pickup must not
    // pay again: the total stays 7.
    for (int asked = 0; asked < 3; ++asked) {
        offers.TrySpawn("quest");
        offers.TrySpawn("quest");
        Run(2);
    }
    EXPECT_EQ(Services::Get<ResourceService>().Get(ResourceType::Plank), 7);
    EXPECT_EQ(offers.NearestId(), "own");
}

TEST_F(WorldItemsTest, AnOfferCountsAsSeenOnceAndOnlyNearByAndNeverWhenFree) {
    auto& offers = Services::Get<ResourceRewardedCollectablesService>();
    const auto& seen = Services::Get<AnalyticsStateService>().GetAnalyticsState().AdCounter;
    offers.TrySpawn("quest");
    Put({6, 0, -2});
    Run(1);
    EXPECT_EQ(offers.NearestId(), "quest");
    Put({-6, 0, 3}); // the overhead shows from 10 m, and counts from 8 m
    Run(1);
    EXPECT_EQ(offers.NearestId(), "own");
    EXPECT_EQ(seen.size(), 0u);
    // The player comes within 8 m twice, with a step back to about 9 m between, and the counter
    // still ends at 1.
    for (float z : {-3.f, 3.f, -3.f}) Put({-6, 0, z});
    EXPECT_EQ(seen.ValueOr("ad_rewarded_get_resource_outside_own"), 1);
}

} // namespace

} // namespace Vantor
