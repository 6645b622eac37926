/*
 * Tests a heist house from the outside in: doors and their locks, the loot, the cameras and
 * police, and the overheads that go with them. Most tests share one house to the south of the
 * player and either move the player to it or call the services directly. Locks and loot belong
 * together, since a closed house waits for new objects before its doors are offered again. The
 * tests for the attack angle and for the crew need no scene and work on plain values.
 */
#include "cameras/buildings/BuildingService.h"
#include "construction/heists/BuildingAutoHideOverheadsController.h"
#include "construction/heists/BuildingLockService.h"
#include "construction/heists/BuildingObjectsService.h"
#include "construction/heists/HeistPoliceService.h"
#include "construction/heists/SecurityCamera.h"
#include "construction/home/CrewMemberConfig.h"
#include "core/persistence/ResourceService.h"
#include "hud/overheads/ActivityWidgets.h"
#include "hud/overheads/UIOverheadSkillBlocker.h"
#include "player/interactions/PlayerEnterInBuilding.h"
#include "support/PlayerStage.h"
#include "ui/overheads/UIOverheadSystem.h"
#include "ui/root/UISystem.h"

#include <set>

namespace Vantor {

namespace {

class HeistTest : public PlayerStage {
protected:
    static constexpr Vector3 BeforeTheDoor{0, 0, -4.7f};

    std::string MoreThings() const override { return "{from: building_jeweller, at: [0, 0, -12]}"; }

    static Building& House() { return Services::Get<BuildingService>().GetBuildingById("house_heist"); }

    static BuildingLockService& Locks() { return Services::Get<BuildingLockService>(); }

    static BuildingObjectsService& Loot() { return Services::Get<BuildingObjectsService>(); }

    static size_t HackableDoors() {
        std::vector<DoorEntrance*> doors;
        Locks().GetAvailableToUnlockEntrances(doors);
        return doors.size();
    }
};

TEST_F(HeistTest, CameraSpotsFollowTheirPointsAndRestThere) {
    // Notes the index of a point when the target stands exactly on it, up to five stops or 2000
    // steps. A point is not noted twice in a row, because the target rests there for many steps.
    // Ping-pong turns round at the last point, so 0, 1, 2 is followed by 1 and not by 0.
    auto& camera = House().GetObject().FindChild("insideObjects/loot_a/round")->Get<SecurityCameraView>();
    auto visits = [&](SecurityCameraMoveType type) {
        camera.MoveType = type;
        SecurityCameraMoveByPoints mover(camera);
        std::string order;
        for (int frame = 0; frame < 2000 && order.size() < 5; ++frame) {
            mover.MoveTargetByPoints(0.02f);
            for (size_t i = 0; i < camera.CameraPoints.size(); ++i)
                if (Distance(camera.Target->Position(), camera.CameraPoints[i].Point->Position()) < 0.001f &&
                    !order.ends_with(char('0' + i)))
                    order += char('0' + i);
        }
        return order;
    };
    EXPECT_EQ(visits(SecurityCameraMoveType::Loop), "01201");
    EXPECT_EQ(visits(SecurityCameraMoveType::PingPong), "01210");
    // With a single point the target has nowhere to go, so all 2000 steps run and must end with
    // that one entry.
    camera.CameraPoints.resize(1);
    EXPECT_EQ(visits(SecurityCameraMoveType::PingPong), "0");
}

TEST_F(HeistTest, ACameraNeedsHalfItsDurationInOneStay) {
    auto& camera = House().GetObject().FindChild("insideObjects/loot_a/round")->Get<SecurityCameraView>();
    SecurityCameraConfig config;
    SecurityCameraDetector detector(camera, config);
    Object& thief = Object::Create("thief");
    // One stay consists of an update at the new place, some time, and a second update that counts
    // it.
    auto stays = [&](float away, float seconds) {
        thief.SetPosition(camera.Target->Position() + Vector3(away, 0, 0));
        detector.UpdateDetection(thief);
        Run(seconds);
        detector.UpdateDetection(thief);
        return detector.IsBusted();
    };
    // Two stays of 0.4 s do not add up, because the place at 1.6 lies outside of the spot and
    // starts the count anew. The last call leaves the thief where he is, so 0.4 + 0.15 = 0.55 s
    // count as one stay and are enough.
    EXPECT_FALSE(stays(1, 0.4f));
    EXPECT_FALSE(stays(1.6f, 1));
    EXPECT_FALSE(stays(1, 0.4f));
    EXPECT_TRUE(stays(1, 0.15f));
}

TEST_F(HeistTest, EachEntranceAreaGetsOneOverhead) {
    auto count = [] {
        std::vector<UITimerOverhead*> widgets;
        Scenes::FindAll(widgets, Inactive::Include);
        return widgets.size();
    };
    // Other overheads of this kind may exist already, so only the difference counts. The house has
    // two entrances, and showing it twice must not add a second pair.
    size_t before = count();
    Building* buildings[] = {&House()};
    BuildingAutoHideOverheadsController<UITimerOverhead> overheads(buildings, {});
    overheads.Init();
    overheads.Hide(House());
    overheads.Show(House());
    overheads.Show(House());
    EXPECT_EQ(count(), before + 2);
}

// The 60 degrees are the full cone, 30 to each side. The first target is at about 27 degrees and
// 1.87 away, although it stands higher. The second is at 35 degrees, and the third is straight
// ahead but 2.24 away.
TEST(HeistPolice, TheAttackAngleIgnoresHeightButTheRangeDoesNot) {
    EXPECT_TRUE(HeistPoliceService::CanAttack({}, {0.5f, 1.5f, 1}, 2, 60));
    EXPECT_FALSE(HeistPoliceService::CanAttack({}, {0.7f, 0, 1}, 2, 60));
    EXPECT_FALSE(HeistPoliceService::CanAttack({}, {0, 2, 1}, 2, 60));
}

// The ids come in the order of the table, so b stands before a. An argument of 2 already includes
// b, which is stored with 3, while 1 does not. A home or member that is not known gives an empty
// result instead of an error.
TEST(Crew, MembersJoinByHomeAndRank) {
    CrewMemberConfig crew{
        .MemberConfigs = {{.Id = "a", .Name = "A", .Description = ""}}, .UnlockMembersData = {{"home", "b", 3}, {"home", "a", 1}}};
    EXPECT_EQ(crew.GetUnlockedMembersIds("home", 1), std::vector<std::string>{"a"});
    EXPECT_EQ(crew.GetUnlockedMembersIds("home", 2), (std::vector<std::string>{"b", "a"}));
    EXPECT_TRUE(crew.GetUnlockedMembersIds("villa", 9).empty());
    EXPECT_EQ(crew.GetMemberData("a").Name, "A");
    EXPECT_EQ(crew.GetMemberData("b").Id, "");
    EXPECT_EQ(crew.GetAllUnlockData().begin()->Key, "a");
    // The same member in a second home makes the combined table ambiguous, and building it throws.
    crew.UnlockMembersData.push_back({"villa", "a", 2});
    EXPECT_ANY_THROW(crew.GetAllUnlockData());
}

// Three objects share five points. The second round has to take the two unused points and repeats
// only one, so from then on all five have been used.
TEST_F(HeistTest, LootUsesEveryPointBeforeItRepeatsOne) {
    std::set<Object*> used;
    for (int round = 1; round <= 10; ++round) {
        std::set<Object*> points;
        for (const Ref<Object>& object : Loot().ObjectsIn(House())) points.insert(object->Parent());
        EXPECT_EQ(points.size(), 3u);
        used.merge(points);
        EXPECT_EQ(used.size(), round == 1 ? 3u : 5u);
        // The old objects have to be cleared before new ones are spawned, or a round would find
        // more than three.
        Loot().TryResetSpawnObjects(House());
        Loot().SpawnObjects(House());
    }
}

TEST_F(HeistTest, PickedUpObjectsPayOnceAndTakeTheirPointersAlong) {
    Loot().SetBuildingObjectsPointed(House(), true);
    Put({0, 0, -12});
    // Read before the pickup, while the objects are still there to be counted. The check for more
    // than zero keeps the comparison with the wallet from passing on an empty house.
    int goods = Loot().GetMaxProgress(House());
    Loot().PickupObjects(Loot().ObjectsIn(House()));
    EXPECT_FALSE(Loot().DoesBuildingHaveSpawnedObjects(House()));
    Run(5);
    EXPECT_GT(goods, 0);
    EXPECT_EQ(Services::Get<ResourceService>().Get(ResourceType::HeistGood), goods);
}

// Opening one door unlocks the whole house, so the second door is no longer offered either.
// Closing it starts the wait for new objects, during which no door can be hacked.
TEST_F(HeistTest, AClosedHouseOffersNoDoorUntilItsWaitEndsOrThePlayerIsInside) {
    EXPECT_EQ(HackableDoors(), 2u);
    Locks().UnlockBuildingByEntrance(*House().Entrances()[0]);
    EXPECT_EQ(HackableDoors(), 0u);
    Locks().CloseAllBuildings();
    Locks().ExitFromBuilding(&House()); // closing twice only starts the wait anew
    EXPECT_FALSE(Locks().CanUnlock(*House().Entrances()[1]));
    EXPECT_EQ(HackableDoors(), 0u);
    // Standing inside ends the wait at once and opens the door, so the player is not shut in.
    Put({0, 0, -8});
    EXPECT_FALSE(Locks().IsBuildingRespawningObjects(House()));
    EXPECT_TRUE(House().Entrances()[0]->IsOpened());
}

TEST_F(HeistTest, DeathEndsAHack) {
    Put(BeforeTheDoor);
    Run(4);
    // The body is kinematic while the hack holds the player at the door.
    EXPECT_TRUE(Me().PhysicsBody()->IsKinematic());
    Units().TakeDamage({.Receiver = Me(), .Damage = 1000});
    Run(3);
    // Both doors are still on offer, so the hack did not complete after the death.
    EXPECT_EQ(HackableDoors(), 2u);
}

// The hub's own controller has the skill from the start, so the test drives a second one.
TEST_F(HeistTest, WithoutTheSkillANearDoorShowsTheBlocker) {
    auto entry = Make<PlayerEnterInBuilding>(Me());
    // Block takes the skill away from this controller, which is what lets the blocker appear.
    entry->Block();
    std::vector<UIOverheadSkillBlocker*> blockers;
    UISystem::Get<UIOverheadSystem>().GetObject().FindAllDown(blockers, Inactive::Include);
    // The last blocker is taken as the one of the second controller. The Ref also covers the case
    // that it is destroyed later, which counts as not shown.
    Ref<UIOverheadSkillBlocker> blocker = blockers.back();
    auto isShownAt = [&](Vector3 place) {
        Put(place);
        // Nothing else updates this controller, so the condition does it at each step. It returns
        // false on purpose, to use up the whole second.
        RunUntil([&] { return entry->Update(), false; }, 1);
        return blocker && blocker->ShouldBeShown();
    };
    EXPECT_FALSE(isShownAt({0, 0, 3}));
    EXPECT_TRUE(isShownAt({0, 0, -2.5f}));
    EXPECT_FALSE(isShownAt({0, 0, 3}));
    entry->Unblock();
    EXPECT_FALSE(isShownAt({0, 0, -2.5f}));
}

// From afar the badge spells the requirement out, and from nearby it shows the bare number.
TEST_F(HeistTest, TheSkillBlockerNamesTheLevel) {
    auto& blocker = *UISystem::Get<UIOverheadSystem>().Add<UIOverheadSkillBlocker>();
    blocker.SetModel(nullptr, "LOCKPICK", 7);
    EXPECT_EQ(blocker.GetObject().FindChild("far/levelTextFar")->Get<Label>().Text(), "NEED\n7 LVL");
    EXPECT_EQ(blocker.GetObject().FindChild("near/badge/levelTextNear")->Get<Label>().Text(), "7");
}

} // namespace

} // namespace Vantor
