/*
 * Tests when a spawn system offers a place for a car, and when it takes cars away again. TestPoint
 * objects stand in for the city's spawn points and are added to a system that the fixture owns.
 * Due asks which points want a car now, Instantiate makes one, and RunSystem lets time pass with
 * the system updating. The player's place and the camera's view decide most outcomes, so tests
 * move the player with Put. The last two tests cover the player's own car and a loaned bike.
 */
#include "support/CarStage.h"

#include "city_life/citizens/NpcConfig.h"
#include "hud/transport/TransportButtons.h"
#include "platform/content/Content.h"
#include "platform/data/Describe.h"
#include "transport/spawning/PlayerManualSpawnCarService.h"
#include "transport/spawning/TransportSpawnSystem.h"
#include "ui/root/UISystem.h"
#include "units/model/TransportUnitService.h"
#include "units/model/UnitService.h"

namespace Vantor {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// Serves both as a spawn point and as a point on a spline. The data members are the switches that
// a test flips; the rest is fixed, so each car has 100 health.
struct TestPoint final : ITransportSpawnPoint, IBezierPoint {
    std::string Id;
    bool IsGuaranteed = true, IsForced = false;
    Ref<BezierSpline> Spline;

    const Car& CarPrefab() const override { return Content::Get<Car>("car_small"); }

    const Object& CarDestroyedPrefab() const override { return Content::Get<Object>("car_small_wreck"); }

    bool GuaranteeSpawn() const override { return IsGuaranteed; }

    float Health() const override { return 100; }

    bool ShouldHaveHealthBar() const override { return true; }

    std::shared_ptr<Material> TryGetFixedMaterial() const override { return nullptr; }

    // An empty id counts as none, so a point cannot be switched by id until a test names it.
    const std::string* TryGetId() const override { return Id.empty() ? nullptr : &Id; }

    bool IsForceSpawn() const override { return IsForced; }

    BezierSpline* TryGetSpline() const override { return Spline.Get(); }

    static void Describe(Describer<TestPoint>&) {}
};

// The player stands at the origin and the camera looks north.
class SpawningTest : public CarStage {
protected:
    void SetUp() override {
        CarStage::SetUp();
        Services::Get<CameraMover>().LookGranularInstant({{0, 3, -2}, {}});
        System = Make<TransportSpawnSystem>(TransportSpawnRules{.MaxDistanceToCar = 15});
    }

    TestPoint& AddPoint(Vector3 place, bool mayThrow = true) {
        auto& point = Object::Create("point", Pose{place}).Add<TestPoint>();
        // The middle flag marks the car as a delivery, as the test that switches points by id
        // confirms; here it is off.
        System->AddPoint(point, false, mayThrow);
        return point;
    }

    // Only asks; no car is made until a test calls Instantiate.
    std::vector<ITransportSpawnPoint*> Due() {
        std::vector<ITransportSpawnPoint*> points;
        System->FindInstantiatePoints(points);
        return points;
    }

    void RunSystem(float seconds) {
        for (int i = 0; i < seconds * 60; ++i) {
            App::RunFrame();
            // The fixture's system is not part of the game's frame, so it has to be updated by
            // hand. Plain Run lets time pass without updating it, and some tests rely on that.
            System->Update();
        }
    }

    static void BeginEntry(Car& car) {
        Put(car.Doors().GetDoor(false).EnterPoint->Position());
        Service().CarEnterer().ForceEnterCar(car);
    }

    static void Hit(Car& car, float damage) { Services::Get<UnitService>().TakeDamage({nullptr, car, damage, DamageType::Projectile, {}}); }

    Own<TransportSpawnSystem> System;
};

TEST_F(SpawningTest, ACarAppearsOnlyWhereItIsUnseenAndHasRoom) {
    struct Case {
        Vector3 Place;
        bool IsGuaranteed, IsForced, IsDue;
    };

    Car& obstacle = System->Instantiate(AddPoint({15, 0, -15}));
    // Three rules at work: an ordinary point must be out of view or far off, and not near the
    // player; a guaranteed one may be in view but still needs room; a forced one is due even on
    // top of another car.
    const Case cases[] = {
        {{0, 0, 18}, false, false, false}, // in view
        {{0, 0, 42}, false, false, true}, // at the edge of the simulated square
        {{0, 0, -9}, false, false, false}, // unseen, but near
        {{0, 0, -11}, false, false, true},
        {{0, 0, 18}, true, false, true},
        {{0.5f, 0, 0}, true, false, false}, // on the player
        {obstacle.GetPosition() + Vector3(2.4f, 0, 0), true, false, false}, // within a car's width of another
        {obstacle.GetPosition(), true, true, true},
    };
    for (const Case& one : cases) {
        TestPoint& point = AddPoint(one.Place);
        point.IsGuaranteed = one.IsGuaranteed;
        point.IsForced = one.IsForced;
        EXPECT_EQ(!Due().empty(), one.IsDue) << &one - cases;
        // Removed after each case, so that the next result comes from one new point alone.
        System->RemovePoint(point);
    }
}

TEST_F(SpawningTest, AWreckStaysFiveSecondsAndWhileItIsNear) {
    // With the limit at 15 m, the far car is about 19 m from the player and the near one about 9
    // m.
    TestPoint &far = AddPoint({12, 0, -15}), &near = AddPoint({-5, 0, -8});
    Car &farCar = System->Instantiate(far), &nearCar = System->Instantiate(near);
    BeginEntry(nearCar);
    Run(2);
    ASSERT_TRUE(Seats().HasDriver(nearCar));
    for (Car* car : {&farCar, &nearCar}) {
        Hit(*car, 100);
        Hit(*car, 1); // the dead car has lost its bar by now
    }
    // The two runs make 4.8 and then 5.2 s, on either side of the five seconds. After that the far
    // wreck goes and its point is free again, while the near one stays.
    RunSystem(4.8f);
    EXPECT_FALSE(Seats().HasTransport(Me()) || farCar.BaseEnabled());
    EXPECT_TRUE(Cars().IsValid(farCar));
    EXPECT_THAT(Due(), IsEmpty());
    RunSystem(0.4f);
    EXPECT_FALSE(Cars().IsValid(farCar));
    EXPECT_TRUE(Cars().IsValid(nearCar));
    EXPECT_THAT(Due(), testing::Contains(&far));

    ASSERT_EQ(&System->Instantiate(far), &farCar); // from the pool, like new
    Run(0.1f);
    EXPECT_EQ(Services::Get<UnitService>().GetHealth(farCar), 100);
    EXPECT_TRUE(farCar.BaseEnabled());
    // Equal child counts show that nothing added to the car in its earlier life or by its
    // destruction is left on it.
    EXPECT_EQ(farCar.GetObject().Children().size(), Content::Get<Object>("car_small").Children().size());
}

TEST_F(SpawningTest, ACarThatBlowsUpDuringTheEntryIsNotEntered) {
    Car& car = System->Instantiate(AddPoint({-5, 0, -8}));
    BeginEntry(car);
    Run(0.4f);
    // A hit of 100 takes all the car's health while the player is still at the door, so the entry
    // must end and give walking back.
    Hit(car, 100);
    RunSystem(2);
    EXPECT_FALSE(Seats().HasTransport(Me()));
    EXPECT_TRUE(Service().Movement().IsEnabled());
}

TEST_F(SpawningTest, ACulledCarDrivesOnAlongItsLaneAndWaitsBehindRealOnes) {
    Content::Read("templates/test_lane.txt", R"({name: test_lane, at: [0, 50, 0], BezierSpline: {}, children: [
        {name: a, at: [30, 0, 0], BezierPoint: {FollowingLocalPosition: [0, 0, 33.3]}}, {name: b, at: [30, 0, 100], BezierPoint: {FollowingLocalPosition: [0, 0, 33.3]}}, {name: c, at: [30, 0, 200], BezierPoint: {FollowingLocalPosition: [0, 0, 33.3]}}]})");
    TestPoint& point = AddPoint(Field + Vector3(30, 0, 40));
    point.Spline = Clone(Content::Get<BezierSpline>("test_lane"));
    point.Spline->Refresh();
    // The reason matters: a culled car is not forgotten but goes on as a position moving along the
    // spline.
    System->DestroyTransport(System->Instantiate(point), DestroyTransportReason::Cull);
    RunSystem(0.9f);
    EXPECT_THAT(Due(), IsEmpty()); // a step takes a second at least
    RunSystem(2.1f);
    float ahead = System->TryGetSimulatedPosition(point)->z;
    float speed = Content::Only<NpcConfig>().CitizenConfig.CarControlConfig.LineCarControlTargetsConfig.StandardSpeed;
    EXPECT_NEAR(ahead, 40 + 3 * speed, 1);

    // The blocker stands exactly where the next step of 1.05 s would take the simulated car, so
    // that step is not free.
    TestPoint& blocker = AddPoint(Field + Vector3(30, 0, ahead + speed * 1.05f));
    System->Instantiate(blocker);
    for (int i = 0; i < 3; ++i) {
        // Update is not called here, so it is the search in Due that tries the step, each time
        // after a little over the second it needs.
        Run(1.05f);
        EXPECT_THAT(Due(), IsEmpty());
    }
    System->RemovePoint(blocker);
    System->ForceDestroy(blocker);
    Run(1.05f);
    ASSERT_THAT(Due(), ElementsAre(&point));
    // The car is one step ahead, not four: the time spent waiting behind the blocker is not made
    // up.
    EXPECT_NEAR(System->Instantiate(point).GetPosition().z, ahead + speed * 1.05f, 1);
    EXPECT_FALSE(System->TryGetSimulatedPosition(point));
}

TEST_F(SpawningTest, TrafficGoesOutOfSightOrWhenItIsAbandoned) {
    System = Make<TransportSpawnSystem>(TransportSpawnRules{.MaxDistanceToCar = 45, .IsTraffic = true});
    TestPoint &behind = AddPoint({-5, 0, -15}), &ahead = AddPoint({0, 0, 18});
    System->Instantiate(behind);
    Car& car = System->Instantiate(ahead);
    BeginEntry(car);
    Run(2);
    // Both cars are now far from the player. The one behind the camera goes at once, the one in
    // view stays.
    Put(Field + Vector3(100, 0, 0));
    RunSystem(0.1f);
    EXPECT_FALSE(System->HasSpawnedTransport(behind));
    EXPECT_TRUE(System->HasSpawnedTransport(ahead));

    Seats().ExitInstant(Me());
    Put(Field + Vector3(100, 0, 0));
    RunSystem(4.5f);
    EXPECT_TRUE(System->HasSpawnedTransport(ahead));
    // 4.5 + 0.7 = 5.2 s since the player left the car; between the two checks the point gives it
    // up, and the car stays in the world without belonging to a point.
    RunSystem(0.7f);
    EXPECT_FALSE(System->HasSpawnedTransport(ahead));
    EXPECT_TRUE(System->IsIndependentTransport(car)); // in view: the player may come back for it
    System->Instantiate(ahead); // the next car was not abandoned
    RunSystem(0.1f);
    EXPECT_TRUE(System->HasSpawnedTransport(ahead));
}

TEST_F(SpawningTest, ACarReplacesTheWreckInItsPlace) {
    TestPoint& point = AddPoint({0, 0, 18});
    Car& wreck = System->Instantiate(point);
    Hit(wreck, 100);
    // Well past the five seconds, the wreck remains because the camera sees it, yet its point is
    // already due for a new car.
    RunSystem(5.5f);
    ASSERT_TRUE(Cars().IsValid(wreck)); // in view
    ASSERT_THAT(Due(), ElementsAre(&point));
    Car& next = System->Instantiate(point);
    RunSystem(0.1f);
    EXPECT_FALSE(Cars().IsValid(wreck));
    EXPECT_TRUE(Cars().IsValid(next));
}

// Such as a wreck of the traffic, which is not this system's to remove.
TEST_F(SpawningTest, AForcedCarStandsBesideTheCarInItsPlace) {
    // A second system owns the wreck, so the fixture's system cannot clear it away and has to find
    // another place for its own car.
    TransportSpawnSystem traffic({.MaxDistanceToCar = 15, .IsTraffic = true});
    Vector3 place(0, 0, 18);
    auto& lane = Object::Create("point", Pose{place}).Add<TestPoint>();
    traffic.AddPoint(lane, false, true);
    Car& wreck = traffic.Instantiate(lane);
    Hit(wreck, 100);
    traffic.Update();
    Run(0.5f);
    TestPoint& point = AddPoint(place);
    point.IsForced = true;
    Vector3 beside = System->Instantiate(point).GetPosition();
    EXPECT_TRUE(Cars().IsValid(wreck));
    // More than two metres apart, so the cars do not overlap, but within six metres of the point
    // that was asked for.
    EXPECT_GT(Distance(beside, wreck.GetPosition()), 2);
    EXPECT_LT(Distance(beside, place), 6);
}

TEST_F(SpawningTest, AForcedCarReplacesTheOneThatItsQuestHasLeftThere) {
    TestPoint& point = AddPoint({0, 0, 18});
    point.IsForced = true;
    for (int attempt = 0; attempt < 3; ++attempt) {
        Car& car = System->Instantiate(point);
        EXPECT_LT(Flat(car.GetPosition() - point.Position()).Length(), 0.1f) << attempt;
        Run(0.5f);
        // The car stays where it is but no longer belongs to the point, so the next round has to
        // clear the place before it can use it exactly.
        System->SetIndependent(car);
    }
}

TEST_F(SpawningTest, PointsAreSwitchedByIdAndDetachedCarsAreCulledByDistance) {
    TestPoint& point = AddPoint({-5, 0, -8});
    point.Id = "t1";
    const std::string ids[] = {"t1"};
    Car& car = System->Instantiate(point);
    BeginEntry(car);
    Run(2);
    // Switching the point off removes its car even with the player at the wheel; the player must
    // be put out and not vanish with it.
    System->SetActiveStateToPoints(ids, false);
    Run(0.1f);
    EXPECT_FALSE(Cars().IsValid(car));
    EXPECT_TRUE(Me().IsActiveInTree() && !Seats().HasTransport(Me()));
    // Adding the point again does not switch it on, but the delivery flag given here is the one
    // the next car gets.
    System->AddPoint(point, true, true); // stays off, with the new flags
    EXPECT_FALSE(System->Contains(point));
    System->SetActiveStateToPoints(ids, true);
    Put({-5, 0, 0});

    Car& next = System->Instantiate(point);
    EXPECT_TRUE(Cars().IsDelivery(next));
    System->SetIndependent(next);
    RunSystem(0.2f);
    EXPECT_TRUE(System->IsIndependentTransport(next) && !System->HasSpawnedTransport(point));
    // From (-5, 0, 0) the car was 8 m away. From here it is about 21.5 m, beyond the limit of 15,
    // so even a car without a point is removed.
    Put({15, 0, 0});
    RunSystem(0.2f);
    EXPECT_FALSE(Cars().IsValid(next));
}

TEST_F(SpawningTest, ALoanedBikeStaysUntilThePlayerGetsOff) {
    auto& own = Services::Get<PlayerManualSpawnCarService>();
    Clone(Content::Get<Object>("own_car"));
    own.Activate(); // a second time: a press still makes one car
    Car& bike = Spawn("motorbike", Vector3(-5, 0, -8) - Field);
    int removals = 0;
    own.DestroyCarKOSTYLed.Subscribe(bike, [&](Car&) { ++removals; });
    own.SetAsBike(bike);
    Put({-7, 0, -8});
    Service().CarEnterer().ForceEnterCar(bike);
    Run(2);
    // The loan ends while the player is riding. The three seconds below show that the removal
    // waits for the rider, and happens once.
    own.SetAsCar();
    Run(3);
    EXPECT_EQ(removals, 0);
    Seats().Exit(Me());
    Run(2);
    EXPECT_EQ(removals, 1);

    UISystem::Get<UITransportSpawnButton>().PressedSpawn.Raise();
    ASSERT_TRUE(RunUntil([] { return Seats().HasTransport(Me()); }, 5));
    EXPECT_EQ(Seats().Get(Me()).EnterType(), CarEnterType::Light);
}

TEST_F(SpawningTest, TheBikeTimerShowsWholeSecondsAndBlinksNearItsEnd) {
    auto& own = Services::Get<PlayerManualSpawnCarService>();
    // The label may lie under an inactive part of the button, so inactive objects are searched as
    // well.
    const Label& timer =
        UISystem::Get<UITransportSpawnButton>().GetObject().FindChild("button")->FindChild("bikeBase")->GetDown<Label>(Inactive::Include);
    own.Activate();
    own.SetAsBike(Spawn("motorbike"));
    // Fractions are cut, not rounded: 75.9 becomes 75 s, which is 1 minute and 15 seconds. There
    // is no hours field, so 3600 s shows as 60 minutes.
    for (auto [seconds, text] : {std::pair(75.9f, "01:15"), {59.99f, "00:59"}, {3600.f, "60:00"}, {0.5f, "00:00"}}) {
        own.SetBikeTimer(seconds);
        EXPECT_EQ(timer.Text(), text);
    }

    own.SetBikeBlinking();
    int shown = 0;
    for (int frame = 0; frame < 180; ++frame) {
        App::RunFrame();
        // Adds one for each frame in which the label is on.
        shown += timer.GetObject().IsActiveSelf();
    }
    EXPECT_NEAR(shown, 120, 5); // on for two periods of three

    // Waits for a moment when the blinking has the label off, since a switch while it is on would
    // prove nothing.
    ASSERT_TRUE(RunUntil([&] { return !timer.GetObject().IsActiveSelf(); }, 1));
    own.SetAsCar();
    own.SetAsBike(Spawn("motorbike", {5, 0, 0}));
    EXPECT_TRUE(timer.GetObject().IsActiveSelf()); // the next bike's timer does not begin hidden
}

} // namespace
} // namespace Vantor
