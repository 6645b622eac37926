/*
 * Checks how buildings react to the player and the camera: interiors open up, what blocks the view
 * turns to glass, and doors open and close. SetUp reads small templates and clones the house, and
 * each test then places the player, lets time pass and reads visibility or door state. Objects are
 * cloned before AddScene is called on the service that is to take them up.
 */
#include "cameras/buildings/BuildingService.h"
#include "cameras/rig/CameraMover.h"
#include "core/utility/Fading.h"
#include "world/buildings/DoorEntranceService.h"

#include "cameras/buildings/CameraHiddenObjectsService.h"
#include "support/PlayerStage.h"

namespace Vantor {

namespace {

struct BuildingTest : PlayerStage {
    void SetUp() override {
        PlayerStage::SetUp();
        Mover().ForceIntro = false;
        Problems problems = Content::Read("templates/houses_test.txt", R"(
            {name: test_house, from: building_tea_room, at: [-8, 0, -10]}
            {name: test_wall, from: city_wall, at: [5, 0, -12]}
            {name: test_roof, from: house_brick, at: [25, 0, -10], box: [6, 3, 6], children: [{from: railing, at: [0, 3, -2.9]}]}
            {name: test_gate, from: doorway, at: [15, 0, -10], DoorEntrance: {id: gate}})");
        EXPECT_THAT(problems.Texts(), testing::IsEmpty());
        House = Clone(Content::Get<Object>("test_house"));
        Services::Get<BuildingService>().AddScene(Scenes::Active());
    }

    static CameraMover& Mover() { return Services::Get<CameraMover>(); }

    // The path must exist, since the result of FindChild is dereferenced unchecked.
    Object& Part(std::string_view path) const { return *House->FindChild(path); }

    // Forcing the orientation saves waiting for the camera to swing round, and the short run lets
    // the fading settle before visibility is read.
    void PutBefore(Vector3 place, float heading) { // with the camera behind the player
        Put(place);
        Mover().ForcePlayerCameraOrientation({place, FromEuler({0, heading, 0})});
        Run(0.3f);
    }

    Ref<Object> House;
};

// Zero is excluded, so a part that is hidden entirely, like the roof over a player indoors, does
// not count as glass.
bool IsGlass(const Object& thing) { return Visibility(thing) < 0.5f && Visibility(thing) > 0; }

} // namespace

// Its front looks north.
TEST_F(BuildingTest, AHouseOpensUpWhileThePlayerIsInside) {
    PutBefore({-8, 0, 0}, 180);
    EXPECT_FALSE(Part("insideObjects").IsActiveSelf());
    EXPECT_FALSE(Service().IsInsideBuilding());

    Put({-8, 0, -9});
    Run(1.2f);
    EXPECT_EQ(&Service().BuildingWithPlayer()->GetObject(), House.Get());
    EXPECT_TRUE(Service().IsInsideBuilding());
    EXPECT_TRUE(Part("insideObjects").IsActiveSelf());
    EXPECT_EQ(Visibility(Part("roof")), 0);
    EXPECT_NEAR(Mover().CalculateGranularTargetLookPlacement({}).Position.z, 7.4f, 0.1f) << "it looks in from the front";
    // The camera looks in from the front, so the back wall is behind the room and may stay solid,
    // while the others would hide the player.
    for (auto [wall, isGlass] : {std::pair("front", true), {"back", false}, {"left", true}, {"right", true}})
        EXPECT_EQ(IsGlass(*Part("walls").FindChild(wall)), isGlass) << wall;

    PutBefore({-8, 0, 3}, 180);
    Run(0.3f);
    EXPECT_FALSE(Service().IsInsideBuilding());
    EXPECT_FALSE(Part("insideObjects").IsActiveSelf());
    EXPECT_EQ(Visibility(Part("roof")), 1);
    EXPECT_EQ(Visibility(Part("walls/front")), 1);
}

TEST_F(BuildingTest, WhatStandsBeforeThePlayerTurnsToGlass) {
    Object& wall = Clone(Content::Get<Object>("test_wall"));
    Services::Get<CameraHiddenObjectsService>().AddScene(Scenes::Active());
    PutBefore({5, 0, -10}, 0);
    EXPECT_TRUE(IsGlass(wall));
    EXPECT_EQ(Visibility(*House), 1);
    // With updates off the wall keeps its last state. The player now stands on the camera's side
    // of it, so it turns solid only once updates resume.
    Service().SetCameraHiddenObjectsUpdateEnabled(false);
    PutBefore({5, 0, -15}, 0);
    EXPECT_TRUE(IsGlass(wall));
    Service().SetCameraHiddenObjectsUpdateEnabled(true);
    Run(0.3f);
    EXPECT_EQ(Visibility(wall), 1);

    // The player is outside, behind the house as the camera sees it, so the roof turns to glass
    // here instead of vanishing as it does when he is inside.
    PutBefore({-8, 0, -2}, 0);
    EXPECT_TRUE(IsGlass(Part("roof")));
    EXPECT_TRUE(IsGlass(Part("walls/front")));
}

TEST_F(BuildingTest, ARoofStaysUnderThePlayer) {
    Object& house = Clone(Content::Get<Object>("test_roof"));
    Services::Get<CameraHiddenObjectsService>().AddScene(Scenes::Active());
    // The railing is a child of the house and stands between camera and player, yet the house must
    // stay solid because the player is standing on it.
    PutBefore({25, 3, -12.7f}, 0); // the camera looks over the railing
    EXPECT_EQ(Visibility(house), 1);
    PutBefore({25, 0, -6}, 0);
    EXPECT_TRUE(IsGlass(house));
}

TEST_F(BuildingTest, DoorsOpenBeforeThePlayer) {
    auto& door = *Part("walls/front").FindDown<DoorEntrance>(Inactive::Include);
    auto& leaf = *door.GetObject().FindChild("leaf");
    Pose closed = leaf.GetPose();
    PutBefore({-8, 0, 5}, 180);
    EXPECT_FALSE(door.IsOpened());
    Put({-8, 0, 0.5f});
    EXPECT_TRUE(door.IsOpened());
    Run(0.8f);
    EXPECT_NEAR(Angle(leaf.Rotation(), closed.Rotation), 100, 0.1f);
    // An open leaf has no collision, otherwise it could stop the player in the doorway.
    EXPECT_FALSE(leaf.Get<Collider>().IsEnabled());
    Hold({0, 1}, 1.5f);
    EXPECT_LT(Place().z, -5) << "he walks in";
    Hold({}, 0.1f);

    // Blocking holds the door in its current state: it stays open though the player has left, and
    // closes once it is released.
    door.SetBlocked(true);
    Put({-8, 0, 5});
    EXPECT_TRUE(door.IsOpened());
    door.SetBlocked(false);
    Run(1);
    EXPECT_FALSE(door.IsOpened());
    EXPECT_LT(Angle(leaf.Rotation(), closed.Rotation), 0.1f);
    EXPECT_TRUE(leaf.Get<Collider>().IsEnabled());

    // With its control switched off, the door no longer reacts to a player in front of it.
    Service().SetEntranceControlEnabled(door, false);
    Put({-8, 0, 0});
    EXPECT_FALSE(door.IsOpened());
}

TEST_F(BuildingTest, WhatQuestsOpenIsOpenWhenItsPartComes) {
    auto& entrances = Services::Get<DoorEntranceService>();
    // No gate exists yet. The service has to remember the state by id and apply it when AddScene
    // brings the door; later calls act on the door directly.
    entrances.SetOpenedImmediately("gate", true);
    auto& gate = Clone(Content::Get<DoorEntrance>("test_gate"));
    entrances.AddScene(Scenes::Active());
    EXPECT_TRUE(gate.IsOpened());
    entrances.SetOpenedImmediately("gate", false);
    EXPECT_FALSE(gate.IsOpened());
}

TEST_F(BuildingTest, APointOnTheRoofIsOutside) {
    EXPECT_TRUE(Services::Get<BuildingService>().IsPointInsideBuilding({-8, 1, -10}));
    // The same spot, but above the roof: height counts as well as the ground plan.
    EXPECT_FALSE(Services::Get<BuildingService>().IsPointInsideBuilding({-8, 9, -10}));
}

} // namespace Vantor
