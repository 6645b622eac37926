/*
 * Puts single features of a car to the test: lane tracking, paint, trunk doors, outlines, damage
 * to a hinged door, ramming farm nodes and crash sounds. The tests share the stage of CarStage,
 * where cars spawn relative to Field, so a place known in world coordinates has Field subtracted
 * first. A case brings about a state, lets simulated time pass with Run or RunUntil and reads the
 * result, which makes the order of steps and the length of the pauses part of what is checked.
 */
#include "construction/farming/FarmService.h"
#include "core/geometry/BezierSpline.h"
#include "core/utility/NumberExt.h"
#include "platform/view/Renderers.h"
#include "units/feedback/OutlinesPack.h"
#include "units/model/FarmUnitView.h"
#include "units/model/UnitService.h"
#include "vehicles/body/CarOutline.h"
#include "vehicles/body/CarTrunk.h"
#include "world/rendering/ShaderProperties.h"

#include "support/CarStage.h"

namespace Vantor {

// Adds a farm spawn point to the stage at world position (-14, 0, 14). The two tests that look up
// the node "metal" depend on it, and lostByRamming aims its cars at that place.
class CarParts : public CarStage {
protected:
    std::string MoreThings() const override { return "{at: [-14, 0, 14], FarmSpawnPoint: {id: metal, config: box_metal}}"; }
};

TEST_F(CarParts, TheTrackerFollowsItsLaneCloselyEitherWayAndCoarselyWhenPushedOff) {
    Content::Read("templates/test_lane.txt", R"({name: test_lane, at: [0, 50, -150], BezierSpline: {}, children: [
        {BezierPoint: {FollowingLocalPosition: [0, 0, 99]}}, {at: [0, 0, 297], BezierPoint: {FollowingLocalPosition: [0, 0, 99]}}]})");
    auto& lane = Clone(Content::Get<BezierSpline>("test_lane")); // its coarse points lie 3 m apart, one of them at z = 0
    lane.Refresh();
    // A car that was spawned without a spline has no tracker, and asking for one throws instead of
    // returning something empty.
    EXPECT_THROW(Cars().GetSplineTracker(Spawn("car_small", {20, 0, 0})), InvalidOperation);

    Car& car = Cars().InstantiateTransport({.Prefab = &Content::Get<Car>("car_small"), .Position = Field, .Spline = lane});
    CarSplineTracker& tracker = Cars().GetSplineTracker(car);
    // The car stands at z = 1, between the coarse points at 0 and 3. Half a metre aside and nearly
    // parallel to the lane, at yaw 0 or 170, it is tracked exactly at z = 1. Two metres aside, or
    // turned by 30 degrees, it falls back to the nearest coarse point, z = 0.
    for (auto [aside, yaw, trackedZ] : {std::tuple(0.5f, 0.0f, 1.0f), {2, 0, 0}, {0.5f, 170, 1}, {0.5f, 30, 0}}) {
        car.BaseTransform().SetPose({Field + Vector3(aside, 0, 1), FromEuler({0, yaw, 0})});
        Run(0.1f);
        EXPECT_LT(Distance(tracker.CurrentPoint(), Field + Vector3(0, 0, trackedZ)), 0.1f) << aside << " " << yaw;
        // The control points lie evenly 99 m apart, so time grows in proportion to distance along
        // the 297 m: z = 1 gives 151 / 297, about 0.508. The tangent keeps pointing along the lane
        // even for the car at yaw 170.
        EXPECT_NEAR(tracker.CurrentTime, (150 + trackedZ) / 297, 0.001f);
        EXPECT_LT(Angle(tracker.CurrentTangent, {0, 0, 1}), 1);
    }
}

// The angle in the material is compared with three times the distance from the start at z = 0, so
// 20 m forward means 60, and reversing has to lower it again. The second car moves too, but nobody
// drives it, so its material must not even have the property.
TEST_F(CarParts, ThePaintRollsWithTheWayThatThePlayerDrives) {
    auto paintOf = [](Car& car) -> Material& { return *PartOf<MeshRenderer>(car, "body").Materials()[0]; };
    Car& empty = Spawn("car_van", {10, 0, 0});
    empty.SetVelocity({0, 0, 10});
    Car& car = SpawnWithPlayer();
    Hold({0, 1}, 2);
    // The released stick brakes the car to rest before the angle is compared with its position.
    Hold({}, 1);
    EXPECT_NEAR(paintOf(car).Float(ShaderProperties::CarAddAngleId), 3 * car.GetPosition().z, 2);
    EXPECT_LT(Angle(paintOf(car).Vector(ShaderProperties::CarAngleAxisId), car.Right()), 2);
    Hold({0, -1}, 1.5f);
    EXPECT_NEAR(paintOf(car).Float(ShaderProperties::CarAddAngleId), 3 * car.GetPosition().z, 2) << "reversing winds it back";
    EXPECT_FALSE(paintOf(empty).Has(ShaderProperties::CarAddAngleId));
}

TEST_F(CarParts, TheTrunkSwingsOnceAndIsShutInThePool) {
    Car& van = Spawn("car_van");
    auto yaw = [&](const char* leaf) { return To180(ToEuler(PartOf<MeshRenderer>(van, leaf).GetObject().LocalRotation()).y); };
    // The second OpenDoors comes while the doors still swing. If it started the swing afresh, only
    // 0.25 s of it would have passed at the check; as the first swing goes on, 0.65 s have passed
    // and the doors stand at their full 115 degrees.
    van.Trunk()->OpenDoors();
    Run(0.4f);
    van.Trunk()->OpenDoors();
    Run(0.25f);
    EXPECT_NEAR(yaw("cargo_left"), 115, 0.01f);
    EXPECT_NEAR(yaw("cargo_right"), -115, 0.01f);
    van.Trunk()->CloseDoors();
    Run(0.7f);
    EXPECT_NEAR(yaw("cargo_left"), 0, 0.01f);

    van.Trunk()->OpenDoors();
    Run(0.3f);
    // Parks the van in the middle of a swing. The next spawn must hand back the same object, or
    // the test would look at the wrong doors, and the second of waiting shows that the interrupted
    // swing does not go on.
    Park(van);
    ASSERT_EQ(&Spawn("car_van"), &van);
    Run(1);
    EXPECT_NEAR(yaw("cargo_left"), 0, 0.01f);
}

TEST_F(CarParts, AGuidanceOutlineWinsOverTheDefaultOne) {
    Car& car = Spawn();
    CarOutline& outline = car.Outline();
    auto& shell = PartOf<MeshRenderer>(car, "outline");
    // Gives the material of the outline, or null while its object is inactive, so one comparison
    // covers both whether an outline shows and which one.
    auto shown = [&] { return shell.IsActiveSelf() ? shell.Materials()[0] : nullptr; };
    const auto& pack = Content::Only<OutlinesPack>().Cars;
    // The two materials must differ, or the checks below could not tell the override from the
    // default.
    ASSERT_NE(pack.Get(NavigationType::QuestLine), pack.Default);
    EXPECT_EQ(shown(), nullptr);
    outline.SetEnabledDefault(true);
    // The default and the override are kept apart: ending the override brings back a default that
    // is still on, and switching the default off while the override shows changes nothing until
    // the override ends too.
    outline.EnableOverride(NavigationType::QuestLine);
    outline.DisableOverride();
    EXPECT_EQ(shown(), pack.Default);
    outline.EnableOverride(NavigationType::QuestLine);
    outline.SetEnabledDefault(false);
    EXPECT_EQ(shown(), pack.Get(NavigationType::QuestLine));
    outline.DisableOverride();
    EXPECT_EQ(shown(), nullptr);
}

TEST_F(CarParts, OnlyADanglingDoorSuffersFromItsOwnKnocksAndMostFromCars) {
    Car &car = Spawn(), &other = Spawn("car_small", {10, 0, 0});
    BreakablePartController& parts = *Cars().GetContext(car).BreakablePartController;
    auto& door = PartOf<HingeBreakablePart>(car, "door_left");
    // Raises the door's own collision event by hand, so no physics takes part. Dividing the lost
    // health by the base damage for the same impulse leaves only the factor: a result of 4.5 means
    // that the knock cost four and a half times the base damage.
    auto knock = [&](Object& object, Body* body, Collider* collider, float impulse) { // gives the damage as a multiple of the base damage
        float before = parts.GetHealth(door);
        door.CollisionEnter.Raise(door, {.OtherObject = object, .OtherBody = body, .OtherCollider = collider, .Impulse = {impulse, 0, 0}});
        return (before - parts.GetHealth(door)) / Cars().GetExplosionConfig(car).CalculateBasePartDamage({impulse, 0, 0});
    };
    EXPECT_EQ(knock(other.BaseTransform(), &other.BaseBody(), &other.Collider(), 2000), 0);
    // The door must be hinged before the next knocks count. While it was still firmly attached,
    // the same knock from the same car cost it nothing.
    parts.ApplyDamage(door, 15, {});
    ASSERT_EQ(door.GetStatus(), HingeBreakablePart::Status::Hinged);
    EXPECT_NEAR(knock(other.BaseTransform(), &other.BaseBody(), &other.Collider(), 2000), 4.5f, 0.01f);
    Body& person = *Me().PhysicsBody();
    EXPECT_NEAR(knock(person.GetObject(), &person, person.GetObject().Find<Collider>(), 2000), 2.75f, 0.01f);
    // A thing without body or collider is the mildest case, with a factor of 0.5 against 2.75 for
    // a person and 4.5 for a car.
    EXPECT_NEAR(knock(Object::Create("wall"), nullptr, nullptr, 4000), 0.5f, 0.01f);
}

TEST_F(CarParts, ANodeAboveTheBatsLevelRefusesACarAndNamesTheLevel) {
    auto& farm = Services::Get<FarmService>();
    ASSERT_TRUE(RunUntil([&] { return farm.Exist("metal"); }, 5));
    FarmUnitView& node = *Ref(farm.FindNode("metal"));
    // Rams the node once and returns the health that it lost. The car starts 3.5 m before the node
    // and covers at most 4 m in 0.8 s at 5 m/s. It is parked afterwards, so that the next ram
    // finds the way clear.
    auto lostByRamming = [&] {
        float before = Services::Get<UnitService>().GetHealth(node);
        Car& car = Spawn("car_small", Vector3(-14, 0, 10.5f) - Field);
        car.SetVelocity({0, 0, 5});
        Run(0.8f);
        Park(car);
        return before - Services::Get<UnitService>().GetHealth(node);
    };
    // This has to come before the first ram: without a collider the node would lose nothing for
    // the wrong reason.
    Put({-6, 0, 14}); // nodes that are far away or behind the camera have no collider
    Run(1);
    EXPECT_EQ(lostByRamming(), 0);
    std::vector<WorldText*> texts;
    Scenes::FindAll(texts, Inactive::Skip);
    EXPECT_EQ(std::ranges::count(texts, "NEED LEVEL   <size=47>2</size>", &WorldText::Text), 1);
    // The text asks for level 2 while the value set here is 1, and with that the same ram does
    // damage.
    Service().SetToolLevel(1);
    EXPECT_GT(lostByRamming(), 0);
}

TEST_F(CarParts, OnlyPeopleSoundLikePeopleWhenRammed) {
    ASSERT_TRUE(RunUntil([] { return Services::Get<FarmService>().Exist("metal"); }, 5));
    FarmUnitView& node = *Ref(Services::Get<FarmService>().FindNode("metal"));
    Car& car = SpawnWithPlayer();
    // Both contacts carry the same impulse, so only the unit that was hit can decide which clip
    // starts. The last started sound is read right after Raise, so the handler has to start it at
    // once and not in a later frame.
    for (auto [unit, clip] : {std::pair<IUnitView*, const char*>(&node, "crash"), {&Me(), "crash_human"}}) {
        Contact contact{.OtherObject = unit->GetObject(), .Impulse = {0, 0, 5000}};
        Cars().GetContext(car).Collisions->Entered.Raise({contact, unit});
        EXPECT_EQ(StartedSounds().back().Clip->Name, clip);
    }
}

} // namespace Vantor
