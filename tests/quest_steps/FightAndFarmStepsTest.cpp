/*
 * Plays quest steps about fights, farming, loot and resources, and checks their status, their
 * navigation targets and the quest text. A test puts the player somewhere, starts steps from
 * script lines, lets game time pass with Run and then kills, breaks or pays through the game's
 * services. Steps of one test share these services and the saved state, so a battle area that one
 * line starts supplies the bandits that the next step counts.
 */
#include "activities/battle_areas/BattleAreaFlowService.h"
#include "activities/battle_areas/OneTimeLootCollectable.h"
#include "activities/street_robbery/GraffitiSteps.h"
#include "activities/street_robbery/StreetRobberyService.h"
#include "bandits/battle_areas/BattleAreaActivityDataService.h"
#include "bandits/battle_areas/BattleAreaService.h"
#include "bandits/spawning/BanditsNpcService.h"
#include "construction/farming/FarmService.h"
#include "core/persistence/ResourceService.h"
#include "core/persistence/StateServices.h"
#include "navigation/guidance/NavigationArrowPresenter.h"
#include "navigation/guidance/NavigationLayerSwitcher.h"
#include "platform/ui/Graphic.h"
#include "player/hub/PlayerService.h"
#include "quests/hud/QuestViewModel.h"
#include "units/character/Player.h"
#include "units/model/FarmUnitView.h"
#include "units/model/UnitService.h"
#include "world/buildings/DoorEntrance.h"
#include "world/props/LootChestView.h"

#include "support/StepStage.h"

namespace Vantor {
namespace {

class FightAndFarmSteps : public StepStage {
protected:
    // Lets a second pass after the jump, so that the areas and steps have noticed the new place
    // before the caller looks at them.
    static void Put(float x, float z) {
        Services::Get<PlayerService>().Teleport({x, 0, z}, {});
        Run(1);
    }

    // Deals 10000 damage in the player's name, so that one call is enough for a bandit or a box.
    // Farm nodes are hit with DamageType::Farm.
    static void Kill(IUnitView& unit, DamageType type = DamageType::Instant) {
        Services::Get<UnitService>().TakeDamage({Services::Get<PlayerService>().Player(), &unit, 1e4f, type, WorldUp});
    }

    // Kills the first spawned bandit whose death has not begun and returns where it stood. With
    // nobody left it fails the test and returns the zero point.
    static Vector3 KillBandit() {
        for (const auto& [point, bandit] : Services::Get<BanditsNpcService>().SpawnedContexts()) {
            // A dying bandit can still be in the list; without this check a second call could hit
            // the same one and the count would fall short.
            if (bandit.IsDeathStarted()) continue;
            // Read before the hit, because the body may move or vanish while time runs on.
            Vector3 place = bandit.Character->Position();
            Kill(*bandit.Character);
            Run(0.3f);
            return place;
        }
        ADD_FAILURE() << "no bandit is alive";
        return {};
    }

    // An empty result means that the layer is known but leads nowhere. For a layer that is gone
    // the call throws OutOfRange, which the resource test relies on.
    static std::vector<Vector3> TargetsOf(const NavigationLayer& layer) {
        std::vector<Vector3> points;
        Services::Get<NavigationService>().GetNavigationTargetPoints(layer, points);
        return points;
    }
};

TEST_F(FightAndFarmSteps, AGroupFightGuidesCountsAndHandsOnTheLastDeath) {
    Put(-48, 36);
    Start("StartBattleAreaActivity ba_yard");
    ISegment& fight = Start(R"(KillBanditGroup {GroupIds: [yard_a], Title: "FIGHT", IsNavigationEnabled: true})");
    Run(1);
    // Outside the area the step stands by and gives one target to walk to; inside it runs and
    // marks each of the three bandits.
    EXPECT_EQ(fight.GetStatus(), QuestStatus::Standby);
    EXPECT_EQ(TargetsOf(Layer).size(), 1u);

    Put(-48, 46);
    EXPECT_EQ(fight.GetStatus(), QuestStatus::Running);
    EXPECT_EQ(TargetsOf(Layer).size(), 3u);
    KillBandit();
    EXPECT_EQ(Model.QuestText, "FIGHT 1/3");

    Put(-104, -60); // culled bandits are not dead ones
    EXPECT_EQ(fight.GetStatus(), QuestStatus::Standby);
    Put(-48, 46);
    // The kill from before the trip still counts: one then and two now make the three that the
    // step wants.
    KillBandit();
    Vector3 last = KillBandit();
    ASSERT_TRUE(Completes(fight, 1));
    // The step hands on the point of the latest death for later steps to use. It has to lie within
    // 1 of where the last bandit stood before the hit.
    EXPECT_LT(Distance(dynamic_cast<ISegmentDataProvider<LatestDeathPointData>&>(fight).GetData().Value, last), 1);
    EXPECT_THAT(TargetsOf(Layer), testing::IsEmpty());
}

TEST_F(FightAndFarmSteps, ABanditThatIsBumpedIntoStaysAtItsPost) {
    Put(-48, 36);
    Start("StartBattleAreaActivity ba_yard");
    Run(1);
    Ref<Character> guard;
    for (const auto& [point, bandit] : Services::Get<BanditsNpcService>().SpawnedContexts())
        guard = bandit.Character; // the first one patrols
    Vector3 post = guard->Position();
    // Unhindered, 3 units a second would carry the guard 15 units away in the 5 seconds that
    // follow; it has to end less than 2 from its post.
    guard->PhysicsBody()->SetVelocity({-3, 0, 0});
    Run(5);
    EXPECT_LT(Distance(guard->Position(), post), 2);
}

// Shut out, it could neither fight nor be shot, and the player could not leave.
TEST_F(FightAndFarmSteps, TheGateClosesOnceABanditThatHasRunOutIsBackInside) {
    Put(-48, 36);
    Start("StartBattleAreaActivity ba_yard");
    Start("KillBanditGroup {GroupIds: [yard_a]}");
    Run(1);
    Character& bandit = *Services::Get<BanditsNpcService>().SpawnedContexts().begin()->Value.Character;
    // Puts one bandit outside before the player goes in, as if it had run out during the fight.
    bandit.GetObject().SetPosition({-74, 0, 52});
    std::vector<DoorEntrance*> doors = Scenes::FindAll<DoorEntrance>(Inactive::Skip);
    const DoorEntrance& gate = **std::ranges::find(doors, "door_yard", &DoorEntrance::Id);
    Put(-48, 46);
    Put(-48, 52);
    // The player is inside by now, but the gate has to wait for the bandit. Once it closes, the
    // last check makes sure that the bandit was not shut out.
    EXPECT_TRUE(gate.IsOpened());
    EXPECT_TRUE(RunUntil([&] { return !gate.IsOpened(); }, 20));
    EXPECT_TRUE(Services::Get<BattleAreaService>().IsPointInsideEnteredActiveArea(bandit.Position()));
}

TEST_F(FightAndFarmSteps, AFightIsWonWhileTheNextAreasGangStandsNear) {
    auto& bandits = Services::Get<BanditsNpcService>();
    auto& data = Services::Get<BattleAreaActivityDataService>();
    BattleAreaActivityHandle plaza = data.GetActivityHandle("ba_plaza"), dock = data.GetActivityHandle("ba_dock");
    Put(12, -34);
    Start("StartBattleAreaActivity ba_plaza");
    Start("StartBattleAreaActivity ba_dock");
    ISegment& fight = Start(R"(KillBattleAreaActivityBandits {Id: ba_plaza, Title: "FIGHT"})");
    Run(2);
    // The gang is gathered first and killed afterwards, so that the loop does not walk over a list
    // that the deaths may change.
    std::vector<Ref<Character>> gang;
    for (const auto& [point, bandit] : bandits.SpawnedContexts())
        if (data.GetActivityHandle(point) == plaza) gang.push_back(bandit.Character);
    // With an empty gang the loop below would kill nobody and the test would say nothing about the
    // win.
    ASSERT_FALSE(gang.empty());
    for (const Ref<Character>& bandit : gang) Kill(*bandit);
    EXPECT_TRUE(Completes(fight, 1));
    // The dock's bandits are still alive, so the win must depend on the plaza's own gang and not
    // on an empty list of spawned bandits.
    EXPECT_TRUE(bandits.IsAnyBanditFromActivityAlive(dock));
    auto isAnnounced = [] {
        return std::ranges::any_of(Scenes::FindAll<Label>(Inactive::Skip), [](const Label* label) { return label->Text() == "VICTORY!"; });
    };
    EXPECT_TRUE(RunUntil(isAnnounced, 5));
}

TEST_F(FightAndFarmSteps, AFightThatIsEndedEarlyGivesOneChestInItsArea) {
    Put(-57, -46);
    // Takes the area off the saved list of finished ones, so that it counts as still to be fought.
    Services::Get<GameStateService>().GetGameState().OneTimeSegmentState.CompletedIds.Remove("ba_alley");
    Start("AddOneTimeBattleArea ba_alley");
    // Nobody is shot in this test; it is this step that brings the fight to its early end.
    ISegment& wait = Start("WaitHealthForBattleAreaCompletion {Id: ba_alley, TargetGroupId: alley_d, MinHealthPercent: 1}");
    std::vector<LootChestView*> chests;
    // Refills chests at each call and keeps those without a parent within 30 of the area's middle.
    // The lines after RunUntil read what the last call has left there.
    auto findDropped = [&] {
        chests.clear();
        Scenes::FindAll(chests, Inactive::Skip);
        std::erase_if(chests, [](LootChestView* chest) { // the others are the area's own, and the city's hidden ones
            return chest->GetObject().Parent() || Distance(chest->GetObject().Position(), {-54, 0, -64}) > 30;
        });
        return !chests.empty();
    };
    ASSERT_TRUE(RunUntil(findDropped, 62)); // the area's own chest is offered for a minute first
    EXPECT_LT(Distance(chests[0]->GetObject().Position(), {-54, 0, -64}), 8);
    EXPECT_TRUE(Completes(wait, 10));
    Run(0.2f);
    EXPECT_TRUE(Services::Get<BattleAreaFlowService>().IsCompleted("ba_alley"));
    // Exactly one unlock: the early end must neither skip the chest nor give it twice.
    EXPECT_EQ(Services::Get<GameStateService>().GetGameState().LootChestsState.GetUnlockCount("chest_alley"), 1);
}

TEST_F(FightAndFarmSteps, AFightThatTheQuestNoLongerWaitsForLeavesItsRow) {
    Services::Get<GameStateService>().GetGameState().OneTimeSegmentState.CompletedIds.Remove("ba_alley");
    Start("AddOneTimeBattleArea ba_alley");
    ISegment& wait = Start("WaitForBattleAreaCompletion ba_alley");
    Run(0.2f);
    EXPECT_TRUE(Model.HeaderElementModel);
    // The row belongs to the waiting step and not to the area, so it goes with the step although
    // the fight was not won.
    wait.Stop();
    EXPECT_FALSE(Model.HeaderElementModel);
}

TEST_F(FightAndFarmSteps, TheArrowLeadsFromBoxToBoxAndARestartSpawnsOnlyTheBrokenOnes) {
    Put(-114, 12);
    auto& farm = Services::Get<FarmService>();
    auto smash = [&](const char* id) {
        Kill(*farm.FindNode(id), DamageType::Farm);
        Run(0.1f);
    };
    // Compares the whole list, so it also fails when a second target is shown beside the right
    // one.
    auto leadsTo = [&](const char* id) { return TargetsOf(Layer) == std::vector<Vector3>{farm.GetFarmSpawnPoint(id).Position}; };
    ISegment& step = Start("FarmRespawnableItems {FarmSpawnPointIds: [box_m1, box_m2, box_m3]}");
    Run(1);
    // The middle box goes first, to show that the arrow leads to a box that still stands and not
    // simply to the one listed after the last broken one.
    smash("box_m2");
    EXPECT_TRUE(leadsTo("box_m1"));
    EXPECT_EQ(Model.HeaderElementModel->Description, "1/3");
    EXPECT_EQ(step.GetStatus(), QuestStatus::Running);
    smash("box_m1");
    EXPECT_TRUE(leadsTo("box_m3"));

    step.Stop();
    step.Start(); // while the broken boxes are still falling apart
    // Gives the two broken boxes time to come back. The restarted step counts from zero, whatever
    // was broken before.
    Run(6);
    EXPECT_EQ(Model.HeaderElementModel->Description, "0/3");
    smash("wood_02"); // only the listed ones count
    EXPECT_EQ(Model.HeaderElementModel->Description, "0/3");
    // What FindNode returns is used without a check, so all three boxes have to stand again by
    // now.
    for (const char* id : {"box_m1", "box_m2", "box_m3"}) smash(id);
    EXPECT_TRUE(Completes(step, 1));
    // As long as the wait after the restart, which brought boxes back; after a completed step they
    // must stay away.
    Run(6);
    EXPECT_FALSE(farm.Exist("box_m3"));
}

TEST_F(FightAndFarmSteps, OneBrokenBoxOfAClusterIsEnough) {
    Put(-62, -22);
    const char* cluster = "FarmSpecificItems {FarmSpawnPointIds: [wood_01, wood_02], CentralFarm: wood_02, ShiftHelp: [0, 0, 3]}";
    ISegment& step = Start(cluster);
    Run(0.2f);
    auto& farm = Services::Get<FarmService>();
    // A cluster has one target for all its boxes: the place of CentralFarm moved by ShiftHelp,
    // here 3 along z from wood_02.
    EXPECT_EQ(TargetsOf(Layer), std::vector<Vector3>{farm.GetFarmSpawnPoint("wood_02").Position + Vector3(0, 0, 3)});
    // Stands outside the listed cluster, so breaking it must not complete the step.
    Kill(*farm.FindNode("wood_03"), DamageType::Farm);
    EXPECT_FALSE(Completes(step, 0.5f));
    Kill(*farm.FindNode("wood_01"), DamageType::Farm);
    EXPECT_TRUE(Completes(step, 0.5f));
    step.Stop();
    EXPECT_THAT(TargetsOf(Layer), testing::IsEmpty());
    // No frame passes between the start and the check: a box of the cluster is still broken, and
    // the step is done at once.
    EXPECT_EQ(Start(cluster).GetStatus(), QuestStatus::Completed);
}

TEST_F(FightAndFarmSteps, AResourceLineLeadsToTheNearestNodeThenMarksAllNearOnes) {
    const NavigationLayer planks{"Resource_Plank"};
    Put(-62, -12);
    ISegment& gather = Start("WaitForResourceGather {Resources: [{Type: Plank, Amount: 3}]}");
    Run(1);
    // From here the line leads to a single node, wood_02; the next jump goes close enough for two
    // nodes to be marked.
    EXPECT_EQ(TargetsOf(planks), std::vector<Vector3>{Services::Get<FarmService>().GetFarmSpawnPoint("wood_02").Position});
    Put(-59, -23.5f);
    EXPECT_EQ(TargetsOf(planks).size(), 2u);
    // Nothing is broken here: the step looks at what the wallet has gained, wherever it came from.
    Wallet().Add(ResourceType::Plank, 3);
    EXPECT_TRUE(Completes(gather, 1));
    // The layer itself is removed with the completed step, hence an exception and not an empty
    // list.
    EXPECT_THROW(TargetsOf(planks), OutOfRange);
}

TEST_F(FightAndFarmSteps, APaymentTakesAllOrNothing) {
    Wallet().Add(ResourceType::Plank, 5);
    ISegment& take = Start("TakeResource {TakeResourceAmounts: [{Type: Plank, Amount: 4}, {Type: Gear, Amount: 1}]}");
    EXPECT_FALSE(Completes(take, 0.5f));
    // One gear is missing, so the planks must not be taken in advance. When the gear is there, 4
    // of the 5 planks go and 1 stays.
    EXPECT_EQ(Wallet().Get(ResourceType::Plank), 5);
    Wallet().Add(ResourceType::Gear, 1);
    EXPECT_TRUE(Completes(take, 0.1f));
    EXPECT_EQ(Wallet().Get(ResourceType::Plank), 1);
}

TEST_F(FightAndFarmSteps, ASideFightThatIsCancelledGivesNoChest) {
    Put(4, 36);
    ISegment& fight = Start("CompleteBattleAreaActivityLocalQuest {Id: ba_court, LayoutIndex: 1, ChestId: chest_small}");
    Run(1);
    fight.Stop();
    // Ten seconds leave room for a late reward, which must not come after the stop.
    EXPECT_FALSE(Completes(fight, 10));
    EXPECT_EQ(Services::Get<GameStateService>().GetGameState().LootChestsState.GetUnlockCount("chest_small"), 0);
    EXPECT_THAT(TargetsOf(Layer), testing::IsEmpty());
}

TEST_F(FightAndFarmSteps, ALoopFightCountsItsWholeLayoutAndPaysTheBookedGun) {
    Put(-48, 46);
    Start("RequestBanditKillWeaponReward {GangType: Razors, BanditKillCount: 2, WeaponSpecification: {WeaponID: weapon_smg}}");
    // A reference into the saved state, so the later size checks see the booking disappear.
    const auto& requests = Services::Get<GameStateService>().GetGameState().BanditKillRewardState.RequestStates;
    EXPECT_EQ(requests.size(), 1u);
    Start("StartBattleAreaActivity {Id: ba_yard, LayoutIndex: 2, HasQuestLineLoopBasedBanditLevel: true}");
    ISegment& fight = Start(R"(KillBattleAreaActivityBandits {Id: ba_yard, LayoutIndex: 2, Title: "AGAIN", IsNavigationEnabled: true})");
    Run(2);
    // Five of the layout's six bandits: the text shows 5/6, one target is left, and the booking
    // for two Razors has been paid and removed on the way.
    for (int i = 0; i < 5; ++i) KillBandit();
    EXPECT_EQ(Model.QuestText, "AGAIN 5/6");
    EXPECT_EQ(TargetsOf(Layer).size(), 1u);
    EXPECT_EQ(requests.size(), 0u);
    KillBandit();
    EXPECT_TRUE(Completes(fight, 1));
}

TEST_F(FightAndFarmSteps, TheArrowLeadsFromOneOneTimeWallToTheNext) {
    const OneTimeSprayGraffitiConfig config{{"wall_2", "wall_3"}};
    Own<OneTimeSprayGraffiti> walls = Make<OneTimeSprayGraffiti>(config, Layer, NavigationType::QuestLine);
    // This step is made by hand and not from a script line, so the test has to start its routine
    // itself.
    walls->StartRoutine(walls->Run());
    walls->SetFarNavigationEnabled(true);
    Services::Get<NavigationLayerSwitcher>().ChooseLayer(Layer);
    Run(1);
    auto& robberies = Services::Get<StreetRobberyService>();
    // Goes through the walls in the order of the config. In each round the single arrow must show
    // the distance to this wall before the player is put there.
    for (const std::string& id : config.TargetIds) {
        Vector3 wall = robberies.GetSpawnPosition(id);
        std::vector<NavigationArrow*> arrows;
        Scenes::FindAll(arrows, Inactive::Skip);
        ASSERT_EQ(arrows.size(), 1u);
        EXPECT_NEAR(arrows[0]->ShownMetres(), Distance(Services::Get<PlayerService>().Player().Position(), wall), 2);
        // In the second round this also shows that one finished wall does not complete the step.
        EXPECT_FALSE(walls->IsCompleted());
        Put(wall.x, wall.z);
        Run(9); // the camera shows the finished picture
    }
    EXPECT_TRUE(walls->IsCompleted());
}

TEST_F(FightAndFarmSteps, AOneTimeResourceIsGrantedOnlyWhenItIsRealLoot) {
    Put(-62, -12);
    // The unreal loot comes first, because the gear stays in the wallet: the other way round, the
    // second round would find 1 where it expects 0.
    for (bool isReal : {false, true}) {
        // The loot lies about 1.1 from where the player was put, within the SuckDistance of 2, so
        // it is collected without a step.
        OneTimeLootCollectableConfig config{.SpawnPosition = {-62, 0.5f, -11}, .Reward = {}, .SuckDistance = 2, .IsRealLoot = isReal};
        config.Reward.ResourceType = ResourceType::Gear;
        config.Reward.Amount = 1;
        Own<OneTimeLootCollectable> loot = Make<OneTimeLootCollectable>(config, Layer, NavigationType::QuestLine);
        loot->StartRoutine(loot->Run());
        EXPECT_TRUE(RunUntil([&] { return loot->IsCompleted(); }, 5));
        Run(2);
        EXPECT_EQ(Wallet().Get(ResourceType::Gear), int(isReal));
    }
}

TEST_F(FightAndFarmSteps, AProductsLineLeadsToItsWorkbenchOnceThatIsThere) {
    const NavigationLayer ingots{"Resource_MetalTier2"};
    Put(-50, -12);
    ISegment& gather = Start("WaitForResourceGather {Resources: [{Type: MetalTier2, Amount: 2}]}");
    Run(0.5f);
    // The layer exists already, or this would throw, but it has no target until the workbench is
    // built.
    EXPECT_THAT(TargetsOf(ingots), testing::IsEmpty());
    Start("AddRemoveConstructs {SelectedMode: AddInteractable, ConstructIds: [bench_smelter]}");
    Run(1);
    EXPECT_EQ(TargetsOf(ingots).size(), 1u);
    Wallet().Add(ResourceType::MetalTier2, 2);
    EXPECT_TRUE(Completes(gather, 1));
}

} // namespace
} // namespace Vantor
