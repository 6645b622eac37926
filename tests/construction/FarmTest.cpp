#include "construction/farming/FarmRewardGenerator.h"
#include "construction/farming/FarmService.h"
#include "construction/farming/TalentBonusRewardService.h"
#include "player/farming/ConeSwing.h"
#include "player/farming/PlayerFarmerTool.h"
#include "player/farming/PlayerHauler.h"
#include "player/movement/RunState.h"
#include "support/PlayerStage.h"
#include "units/model/FarmUnitService.h"
#include "units/model/UnitService.h"

namespace Vantor {

namespace {

// The player stands at the origin and looks north.
class FarmTest : public PlayerStage {
protected:
    std::string MoreThings() const override {
        return R"({at: [-5.7, 0, -3.7], FarmSpawnPoint: {id: wood, config: box_wood}},
            {at: [-4.3, 0, -3.7], FarmSpawnPoint: {id: metal, config: box_metal}},
            {at: [5, 0, 0], FarmSpawnPoint: {id: manual, config: box_wood, manualSpawn: true}},
            {at: [0, 0, 60], FarmSpawnPoint: {id: far, config: box_wood}},
            {at: [15, 0, -10], FarmSpawnPoint: {id: fenced, config: bin_plastic}},
            {name: zone, FarmBlockerZoneView: {checkers: [area], navMeshCheckerStart: [from], navMeshCheckerEnd: [to]}, children: [
                {name: area, at: [15, 0, -10], scale: 4, AreaChecker: {}}, {name: from, at: [10, 0, -10]}, {name: to, at: [13, 0, -10]}]})";
    }

    static FarmService& Farm() { return Services::Get<FarmService>(); }

    static FarmUnitView& Node(std::string_view id) { return *Ref(Farm().FindNode(id)); }

    static float HealthOf(std::string_view id) { return Farm().Exist(id) ? Services::Get<UnitService>().GetHealth(Node(id)) : 0; }

    static size_t CountTargets(ResourceType type, int maxLevel) {
        std::vector<FarmTarget> targets;
        Farm().GetNearTargets(type, targets, maxLevel);
        return targets.size();
    }

    static void StandBeforeBothBoxes() {
        Run(1);
        Service().Teleport({-5, 0, -5}, {});
    }
};

TEST_F(FarmTest, TheWeakestNodeDecidesAndTheStrongOneTakesNothing) {
    StandBeforeBothBoxes();
    ASSERT_TRUE(RunUntil([] { return Farm().IsFarmed("wood"); }, 2));
    Run(3);
    EXPECT_EQ(HealthOf("metal"), 45);
    EXPECT_FALSE(Farm().Exist("wood"));
    EXPECT_TRUE(Service().Farmer().IsHitting()); // the failed swing holds until the stick moves
    Hold({0, -1}, 0.1f);
    EXPECT_FALSE(Service().Farmer().IsHitting());
    EXPECT_THAT(Errors, testing::IsEmpty());
}

TEST_F(FarmTest, TalentAndGoldenBatMultiplyTheDamage) {
    Service().SetToolLevel(1);
    Service().Farmer().AddBonusDamage(ResourceType::Gear, 1.25f);
    Service().Farmer().AddBonusDamage(ResourceType::Gear, 1.1f);
    Service().ActivateGoldenBat(2);
    StandBeforeBothBoxes();
    ASSERT_TRUE(RunUntil([] { return HealthOf("metal") < 45; }, 2));
    EXPECT_FLOAT_EQ(HealthOf("metal"), 45 - 15 * 2 * 1.25f);
}

TEST_F(FarmTest, SwitchingFarmingOffPutsTheBatAway) {
    for (int level : {0, -1}) { // a swing that hits, and one that is too weak
        Service().SetToolLevel(level);
        Farm().SetFarmable(true);
        StandBeforeBothBoxes();
        ASSERT_TRUE(RunUntil([] { return Service().Farmer().IsHitting(); }, 2));
        Farm().SetFarmable(false);
        Run(1.5f);
        EXPECT_FALSE(Service().Farmer().ShouldBeActive());
        EXPECT_EQ(HealthOf("wood"), 20);
        EXPECT_EQ(CountTargets(ResourceType::Plank, 9), 0u);
    }
}

TEST_F(FarmTest, OnlyFarmHitsHurt) {
    auto& units = Services::Get<UnitService>();
    units.TakeDamage({Me(), Node("wood"), 5, DamageType::Projectile, {}});
    units.TakeDamage({Me(), Node("wood"), 0.5f, DamageType::Farm, {}});
    EXPECT_EQ(HealthOf("wood"), 19.5f);
    EXPECT_THROW(units.Push(Node("wood"), {}), InvalidOperation);
}

TEST_F(FarmTest, FarNodesAreCulledUnlessAQuestNeedsThem) {
    Run(1.2f);
    EXPECT_TRUE(Node("wood").IsActive());
    EXPECT_FALSE(Node("far").IsActive());
    Farm().SetCullEnabled("far", false);
    Run(0.6f);
    EXPECT_TRUE(Node("far").IsActive());
}

TEST_F(FarmTest, QuestsPointOnlyAtWhatCanBeBroken) {
    EXPECT_EQ(CountTargets(ResourceType::Plank, 0), 2u);
    EXPECT_EQ(CountTargets(ResourceType::Metal, 0), 0u);
    EXPECT_EQ(CountTargets(ResourceType::Metal, 1), 1u);
    EXPECT_EQ(CountTargets(ResourceType::Plastic, 0), 0u); // in a zone that is still locked
    Farm().SpawnFarmItems(std::array<std::string, 1>{"manual"});
    Run(14);
    EXPECT_EQ(CountTargets(ResourceType::Plank, 0), 3u);
    EXPECT_EQ(CountTargets(ResourceType::Plastic, 0), 1u);
}

TEST_F(FarmTest, TheBonusFallsOnTheThirdEighthAndTwelfthNode) {
    const auto& box = Content::Get<FarmItemConfig>("box_wood");
    TalentBonusRewardService bonus;
    bonus.AddBonusReward(2, 3, 4);
    std::vector<int> lucky;
    for (int node = 1; node <= 13; ++node) {
        std::vector<Reward> cash = FarmRewardGenerator::GetFullRewards(Content::Get<FarmItemConfig>("atm_box"));
        EXPECT_EQ(cash.size(), 1u);
        FarmRewardGenerator::ApplyBonusRewards(Content::Get<FarmItemConfig>("atm_box"), cash, bonus); // drawn rewards do not count
        std::vector<Reward> rewards = FarmRewardGenerator::GetFullRewards(box);
        FarmRewardGenerator::ApplyBonusRewards(box, rewards, bonus);
        EXPECT_EQ(GetTotalResourceAmount(rewards, ResourceType::Screw), 2);
        if (GetTotalResourceAmount(rewards, ResourceType::Plank) == 8) lucky.push_back(node);
    }
    EXPECT_THAT(lucky, testing::ElementsAre(3, 8, 12));
}

TEST_F(FarmTest, ASwingReportsEachTargetOnceFromRightToLeft) {
    std::vector<Ref<Object>> targets;
    for (float toTheLeft : {120.f, 40.f, -120.f, -40.f, 3.f})
        targets.emplace_back(Object::Create("target", Pose{Me().Position() + AngleAxis(-toTheLeft, WorldUp) * Vector3(0, 0, 2)}));
    std::vector<int> first, second;
    Me().StartRoutine(ConeSwing::Strike(Me(), {targets, 0.5f, -90, 90, [&](int i) { first.push_back(i); }, {}}));
    EXPECT_THAT(first, testing::ElementsAre(2));
    Run(0.2f);
    Me().StartRoutine(ConeSwing::Strike(Me(), {targets, 0.5f, -90, 90, [&](int i) { second.push_back(i); }, [] { return true; }}));
    EXPECT_EQ(second.size(), 5u);
    Run(0.5f);
    EXPECT_THAT(first, testing::ElementsAre(2, 3, 4, 1, 0));
}

TEST_F(FarmTest, HandsThatAreEmptiedInMidFlightDoNotCarry) {
    PlayerHauler& hauler = Service().Hauler();
    EXPECT_FALSE(hauler.CanTake(ResourceType::Plank));
    hauler.TakeHaulingItem(ResourceType::Wheel, Object::Create("wheel"));
    EXPECT_FALSE(hauler.IsHauling());
    EXPECT_FALSE(hauler.CanTake(ResourceType::Wheel));
    hauler.GiveHaulingItem();
    Run(1);
    EXPECT_TRUE(Service().IsInMovementState<RunState>());

    Ref<Object> wheel = Object::Create("wheel");
    hauler.TakeHaulingItem(ResourceType::Wheel, *wheel);
    hauler.DropHaulingItems(); // too early
    Run(0.6f);
    EXPECT_TRUE(Service().IsInMovementState<CarryState>());
    hauler.DropHaulingItems();
    EXPECT_TRUE(Service().IsInMovementState<RunState>());
    Run(4);
    EXPECT_FALSE(wheel);
}

} // namespace

} // namespace Vantor
