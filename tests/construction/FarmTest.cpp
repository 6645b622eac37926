/*
 * Tests farming from both ends: the nodes that the farm service spawns, culls, marks and renews,
 * and the player who swings at them or carries them away. Most tests place the player and wait,
 * because the bat swings by itself at what stands in front of the player, and a moved stick stops
 * it. Results are read from the health of nodes, the target lists for quests and the movement
 * state. The later fixtures replace the scene: one with many nodes to spread a switch over frames,
 * one with a barrel that is carried by hand.
 */
#include "construction/constructs/ConstructService.h"
#include "construction/farming/FarmRewardGenerator.h"
#include "construction/farming/FarmService.h"
#include "construction/farming/HeavyFarmService.h"
#include "economy/talents/TalentBonusRewardService.h"
#include "player/farming/ConeSwing.h"
#include "player/farming/PlayerFarmerTool.h"
#include "player/farming/PlayerHauler.h"
#include "player/interactions/PlayerHackingPresenter.h"
#include "player/movement/RunState.h"
#include "player/tools/PlayerRangedAttackerTool.h"
#include "support/PlayerStage.h"
#include "transport/service/TransportService.h"
#include "units/character/CharacterAnimator.h"
#include "units/model/FarmUnitService.h"
#include "units/model/UnitService.h"
#include "vehicles/body/Car.h"
#include "vehicles/body/CarTrunk.h"

namespace Vantor {

namespace {

// The player stands at the origin and looks north.
class FarmTest : public PlayerStage {
protected:
    // The wood and metal boxes stand 1.4 apart, so one swing from between them reaches both. The
    // box called manual appears only on request, and the plastic bin lies inside the area of the
    // blocker zone.
    std::string MoreThings() const override {
        return R"({at: [-5.7, 0, -3.7], FarmSpawnPoint: {id: wood, config: box_wood}},
            {at: [-4.3, 0, -3.7], FarmSpawnPoint: {id: metal, config: box_metal}},
            {at: [-6.5, 0, 4.2], turn: 90, FarmSpawnPoint: {id: wreck, config: car_scrap}},
            {at: [5, 0, 0], FarmSpawnPoint: {id: manual, config: box_wood, manualSpawn: true}},
            {at: [0, 0, 60], FarmSpawnPoint: {id: far, config: box_wood}},
            {at: [15, 0, -10], FarmSpawnPoint: {id: fenced, config: bin_plastic}},
            {name: zone, FarmBlockerZoneView: {checkers: [area], navMeshCheckerStart: [from], navMeshCheckerEnd: [to]}, children: [
                {name: area, at: [15, 0, -10], scale: 4, AreaChecker: {}}, {name: from, at: [10, 0, -10]}, {name: to, at: [13, 0, -10]}]})";
    }

    static FarmService& Farm() { return Services::Get<FarmService>(); }

    static FarmUnitView& Node(std::string_view id) { return *Ref(Farm().FindNode(id)); }

    // A broken node has no view to ask, so its health is given as 0.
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

// The bat has no tool level yet, so it breaks the wood and leaves the metal at its full 50. What
// remains is a swing that cannot succeed, and it must not start over.
TEST_F(FarmTest, TheWeakestNodeDecidesAndTheStrongOneTakesNothing) {
    StandBeforeBothBoxes();
    ASSERT_TRUE(RunUntil([] { return Farm().IsFarmed("wood"); }, 2));
    Run(3);
    EXPECT_EQ(HealthOf("metal"), 50);
    EXPECT_FALSE(Farm().Exist("wood"));
    EXPECT_TRUE(Service().Farmer().IsHitting()); // the failed swing holds until the stick moves
    Hold({0, -1}, 0.1f);
    EXPECT_FALSE(Service().Farmer().IsHitting());
    EXPECT_THAT(Errors, testing::IsEmpty());
}

TEST_F(FarmTest, ARefusedNodeIsRefusedOnceAndAThumbStopsTheBat) {
    Run(1);
    Service().Teleport({-4.7f, 0, 2.7f}, AngleAxis(20, WorldUp)); // before the wreck
    ASSERT_TRUE(RunUntil([] { return Service().Farmer().IsHitting(); }, 2));
    int swings = 0;
    // Counts the swings over 4 s. A bat that tried the wreck again and again would count more than
    // one.
    Me().Get<CharacterAnimatorEvents>()->BatEventStarted.Subscribe(Me(), [&] { ++swings; });
    Run(4);
    EXPECT_EQ(swings, 1);
    EXPECT_TRUE(Service().Farmer().IsHitting());

    Hold({0, 0.02f}, 0.1f); // also one that only rests on the glass
    EXPECT_FALSE(Service().Farmer().IsHitting());
    // Turned by 170 degrees the player looks almost south, while the box stands to the north.
    Service().Teleport({-5.7f, 0, -5}, AngleAxis(170, WorldUp));
    Hold({}, 1);
    EXPECT_FALSE(Service().Farmer().IsHitting()) << "the box is behind the player";
}

// Two bonuses for the same resource do not multiply: the 1.25 counts and the 1.1 adds nothing. The
// hit is 15 * 2 * 1.25 = 37.5, which leaves 12.5 of 50; with both bonuses it would leave 8.75.
TEST_F(FarmTest, TalentAndGoldenBatMultiplyTheDamage) {
    Service().SetToolLevel(1);
    Service().Farmer().AddBonusDamage(ResourceType::Gear, 1.25f);
    Service().Farmer().AddBonusDamage(ResourceType::Gear, 1.1f);
    Service().ActivateGoldenBat(2);
    StandBeforeBothBoxes();
    ASSERT_TRUE(RunUntil([] { return HealthOf("metal") < 50; }, 2));
    EXPECT_FLOAT_EQ(HealthOf("metal"), 50 - 15 * 2 * 1.25f);
}

TEST_F(FarmTest, SwitchingFarmingOffPutsTheBatAway) {
    StandBeforeBothBoxes();
    ASSERT_TRUE(RunUntil([] { return Service().Farmer().IsHitting(); }, 2));
    // Farming stays off for as long as this Undo lives, here until the end of the test.
    Undo noFarming = Farm().SetFarmable(false);
    Run(1.5f);
    EXPECT_FALSE(Service().Farmer().ShouldBeActive());
    // 22.5 is the full health of the box, so the swing that had already begun does not land. With
    // farming off there are no targets either, whatever the level.
    EXPECT_EQ(HealthOf("wood"), 22.5f);
    EXPECT_EQ(CountTargets(ResourceType::Plank, 9), 0u);
}

// The projectile takes nothing and the farm hit takes 0.5, so 22.5 becomes 22. The second farm hit
// leaves 7, which shows the third stage until Revive brings back the first.
TEST_F(FarmTest, OnlyFarmHitsHurt) {
    auto& units = Services::Get<UnitService>();
    units.TakeDamage({Me(), Node("wood"), 5, DamageType::Projectile, {}});
    units.TakeDamage({Me(), Node("wood"), 0.5f, DamageType::Farm, {}});
    EXPECT_EQ(HealthOf("wood"), 22);
    EXPECT_THROW(units.Push(Node("wood"), {}), InvalidOperation);

    auto& nodes = Services::Get<FarmUnitService>();
    units.TakeDamage({Me(), Node("wood"), 15, DamageType::Farm, {}});
    EXPECT_TRUE(nodes.IsDamaged(Node("wood")));
    EXPECT_TRUE(Node("wood").GetObject().FindChild("stage3")->IsActiveSelf());
    nodes.Revive(Node("wood"));
    EXPECT_FALSE(nodes.IsDamaged(Node("wood")));
    EXPECT_TRUE(Node("wood").GetObject().FindChild("stage1")->IsActiveSelf());
}

TEST_F(FarmTest, FarNodesAreCulledUnlessAQuestNeedsThem) {
    Run(1.2f);
    EXPECT_TRUE(Node("wood").IsActive());
    EXPECT_FALSE(Node("far").IsActive());
    // Lifting the culling takes effect with its next cycle, hence the wait before the node is
    // read.
    Farm().SetCullEnabled("far", false);
    Run(0.6f);
    EXPECT_TRUE(Node("far").IsActive());
}

TEST_F(FarmTest, OnlyWhatTheBatCanBreakGlowsForAQuest) {
    // Inactive effects are skipped, so a glow that exists but is switched off does not count.
    auto questGlows = [] {
        Run(1.5f); // two cycles of the culling
        std::vector<ParticleEffect*> effects;
        Scenes::FindAll(effects, Inactive::Skip);
        return std::ranges::count_if(effects, [](auto* effect) { return effect->GetObject().Name().starts_with("node_glow_quest"); });
    };
    Put({-5, 0, -8});
    Farm().SetOutlinesYellow(ResourceType::Plank, 0);
    Farm().SetOutlinesYellow(ResourceType::Metal, 0);
    EXPECT_EQ(questGlows(), 1);
    Farm().SetOutlinesYellow(ResourceType::Metal, 1);
    EXPECT_EQ(questGlows(), 2);
    Farm().SetOutlinesNormal(ResourceType::Plank);
    EXPECT_EQ(questGlows(), 1);
    // Farming is switched off twice here. The end of the inner scope must not switch it on again
    // while the outer Undo still holds, and Now releases that one early.
    Undo atTheBat = Farm().SetFarmable(false);
    { Undo inAFight = Farm().SetFarmable(false); }
    EXPECT_EQ(questGlows(), 0);
    atTheBat.Now();
    EXPECT_EQ(questGlows(), 1);
}

TEST_F(FarmTest, QuestsPointOnlyAtWhatCanBeBroken) {
    // The two are wood and far; the manual box has not been spawned yet.
    EXPECT_EQ(CountTargets(ResourceType::Plank, 0), 2u);
    EXPECT_EQ(CountTargets(ResourceType::Metal, 0), 0u);
    EXPECT_EQ(CountTargets(ResourceType::Metal, 1), 1u);
    EXPECT_EQ(CountTargets(ResourceType::Plastic, 0), 0u); // in a zone that is still locked
    Farm().SpawnFarmItems(std::array<std::string, 1>{"manual"});
    Run(14);
    // The third is the manual box. The far one still counts, although it has long been culled by
    // distance.
    EXPECT_EQ(CountTargets(ResourceType::Plank, 0), 3u);
    EXPECT_EQ(CountTargets(ResourceType::Plastic, 0), 1u);
}

// A renewal brings back one box and only out of sight: from the origin the place 5 to the right is
// in view, from 40 to the south it is not.
TEST_F(FarmTest, ASourceComesBackWhereThePlayerDoesNotSeeIt) {
    EXPECT_EQ(CountTargets(ResourceType::Screw, 0), 0u) << "the box of planks holds some, too";
    auto renews = [] {
        Farm().RenewSource(ResourceType::Plank, 0);
        Run(1);
        return Farm().Exist("manual");
    };
    EXPECT_FALSE(renews()) << "it would appear before the player's eyes";
    Put({5, 0, -40});
    EXPECT_TRUE(renews());
    EXPECT_EQ(CountTargets(ResourceType::Plank, 0), 3u);
}

// One bonus service serves the whole loop, because it keeps the count between nodes. The cash
// boxes in between must not use up a turn, or the lucky numbers would shift. A lucky box pays 8
// planks, and its screws stay at 2.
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

// The targets lie at 120 and 40 degrees to the left, 120 and 40 to the right, and 3 to the left.
// From right to left that makes the order 2, 3, 4, 1, 0.
TEST_F(FarmTest, ASwingReportsEachTargetOnceFromRightToLeft) {
    std::vector<Ref<Object>> targets;
    for (float toTheLeft : {120.f, 40.f, -120.f, -40.f, 3.f})
        targets.emplace_back(Object::Create("target", Pose{Me().Position() + AngleAxis(-toTheLeft, WorldUp) * Vector3(0, 0, 2)}));
    std::vector<int> first, second;
    Me().StartRoutine(ConeSwing::Strike(Me(), {targets, 0.5f, -90, 90, [&](int i) { first.push_back(i); }, {}}));
    // Target 2 lies to the right of where the swing begins at -90, so it is reported at once
    // instead of being missed. Target 0 lies past the left end and comes last.
    EXPECT_THAT(first, testing::ElementsAre(2));
    Run(0.2f);
    // With a last callback that returns true, all five are reported at once. The first swing is
    // still under way and must finish undisturbed.
    Me().StartRoutine(ConeSwing::Strike(Me(), {targets, 0.5f, -90, 90, [&](int i) { second.push_back(i); }, [] { return true; }}));
    EXPECT_EQ(second.size(), 5u);
    Run(0.5f);
    EXPECT_THAT(first, testing::ElementsAre(2, 3, 4, 1, 0));
}

// While the wheel is still in flight the hands count as taken, but the player is not hauling yet.
// Giving it away then must not end in the carrying state a moment later.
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
    // A drop during the flight has no effect, so the wheel still arrives and the player carries
    // it.
    hauler.DropHaulingItems(); // too early
    Run(0.6f);
    EXPECT_TRUE(Service().IsInMovementState<CarryState>());
    hauler.DropHaulingItems();
    EXPECT_TRUE(Service().IsInMovementState<RunState>());
    Run(4);
    // The dropped wheel is destroyed after a while, and the Ref then tests as false.
    EXPECT_FALSE(wheel);
}

class ManyNodesTest : public FarmTest {
    std::string MoreThings() const override {
        std::string nodes;
        for (int i = 0; i < 40; ++i) nodes += "{at: [0, 0, 60], FarmSpawnPoint: {id: n" + std::to_string(i) + ", config: box_wood}},";
        return nodes;
    }
};

// A switch handles 32 nodes in the first frame, n0 to n31, and leaves the rest for later. The
// opposite switch first completes the old one, so n39 goes off, and then starts again with its own
// first 32. A moment later n39 is on as well.
TEST_F(ManyNodesTest, ASwitchTakesSeveralFramesAndTheNextOneFinishesIt) {
    Run(1);
    Farm().SetSceneActive(Scenes::Active(), false);
    EXPECT_FALSE(Node("n31").IsSceneEnabled());
    EXPECT_TRUE(Node("n32").IsSceneEnabled());
    Farm().SetSceneActive(Scenes::Active(), true);
    EXPECT_TRUE(Node("n31").IsSceneEnabled());
    EXPECT_FALSE(Node("n39").IsSceneEnabled());
    Run(0.1f);
    EXPECT_TRUE(Node("n39").IsSceneEnabled());
}

class BarrelTest : public PlayerStage {
protected:
    std::string MoreThings() const override { return "{at: [0, 0, -2], HeavyFarmSpawnPoint: {id: barrel, config: barrel}}"; }

    // The barrel lies 2 behind the player and is picked up without a tap as soon as farming it is
    // allowed. A failed ASSERT ends only this helper, not the test that called it.
    static void PickUp() {
        Run(1);
        EXPECT_EQ(Service().Hauler().PileAmount(), 0) << "no quest has allowed it";
        Services::Get<HeavyFarmService>().SetFarmable(true);
        ASSERT_TRUE(RunUntil([] { return Service().Hauler().IsHauling(); }, 1));
    }
};

// The active amount of the pile is the number of places that wait for a barrel. With none the van
// takes nothing even from close by, and with two the delivery lowers the amount to one.
TEST_F(BarrelTest, IsLoadedIntoAVanThatWaitsForIt) {
    Car& van = Services::Get<TransportService>().InstantiateTransport({&Content::Get<Car>("car_van"), {12, 0, -12}, {}});
    Pile& pile = *van.Trunk()->Pile();
    PickUp();
    Put({9, 0, -14});
    EXPECT_TRUE(Service().Hauler().IsHauling()); // the van waits for nothing
    Put({4, 0, -14});
    pile.SetActiveAmount(2);
    Run(0.2f);
    EXPECT_TRUE(Service().Hauler().IsHauling()); // too far away
    Put({9, 0, -14});
    EXPECT_EQ(pile.GetActiveAmount(), 1);
    EXPECT_TRUE(Service().IsInMovementState<RunState>());
    EXPECT_THAT(Errors, testing::IsEmpty());
}

// The end of a hack would normally be the moment to bring the gun back, but full hands must keep
// it away. After the revival the barrel is still held, and only the drop makes the gun available
// again.
TEST_F(BarrelTest, KeepsTheGunAwayAfterAHackAndStaysInTheArmsAtADeath) {
    PickUp();
    auto hack = Make<PlayerHackingPresenter>(false);
    hack->Run(0.2f, {0, 0, 1}, Make<DefaultHackingHandler>());
    Run(1);
    EXPECT_EQ(hack->Status(), PlayerHackingStatus::Completed);
    EXPECT_FALSE(Service().RangedAttacker().IsEnabled());

    Services::Get<UnitService>().TakeDamage({Me(), Me(), 1000, DamageType::Instant, {}});
    ASSERT_TRUE(RunUntil([] { return !Units().IsDead(Me()); }, 20));
    Run(1);
    EXPECT_EQ(Service().Hauler().PileAmount(), 1);
    EXPECT_TRUE(Service().IsInMovementState<CarryState>());
    Service().Hauler().DropHaulingItems();
    Run(0.1f);
    EXPECT_TRUE(Service().IsInMovementState<RunState>());
    Service().RangedAttacker().EnableTargeting();
    Run(0.1f);
    EXPECT_TRUE(Service().RangedAttacker().IsEnabled()); // for the next fight
    EXPECT_THAT(Errors, testing::IsEmpty());
}

} // namespace

} // namespace Vantor
