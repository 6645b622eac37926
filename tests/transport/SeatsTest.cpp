/*
 * Takes the player and citizens in and out of cars by each route: through either door, over an
 * occupant, instantly, or cut short by the stick, a death or the loss of the car. SetUp turns the
 * seat events into short strings in Heard, which tests compare with the expected order. WalkUpTo
 * starts an entry, BeginEntry waits until it is under way and GetIn until the player drives.
 * ExpectFree then checks that a character who left is whole again. Later tests look at the buttons
 * and the camera during the same moves.
 */
#include "support/CarStage.h"
#include "transport/spawning/PlayerManualSpawnCarService.h"

#include "cameras/scripted/CameraAnchorService.h"
#include "cameras/scripted/CameraPresentationService.h"
#include "core/utility/LayerMasks.h"
#include "hud/switcher/HudVisibilitySwitcher.h"
#include "hud/transport/TransportButtons.h"
#include "player/combat/PlayerCombatController.h"
#include "player/movement/RunState.h"
#include "ui/root/UISystem.h"
#include "units/character/Humanoids.h"
#include "units/model/UnitService.h"
#include "units/skin/CharacterSkin.h"

namespace Vantor {
namespace {

using testing::ElementsAre;
using testing::ElementsAreArray;

class SeatsTest : public CarStage {
protected:
    static constexpr Vector3 Spot{0, 0, -8}; // on the player's square

    void SetUp() override {
        CarStage::SetUp();
        // The player's events are logged plain and anyone else's with " other" at the end, so one
        // list shows how two people's events interleave.
        auto log = [this](std::string what, const Character& who) { Heard.push_back(what + (&who == &Me() ? "" : " other")); };
        // Works for events whose single argument has a Character; the engine events pass car and
        // character separately and are subscribed by hand below.
        auto listen = [&]<class Args>(
                          Event<Args>& event, std::string what) { event.Subscribe(_ears, [=](Args args) { log(what, args.Character); }); };
        listen(Seats().CarEntering, "entering");
        listen(Seats().CarEntered, "entered");
        listen(Seats().CarEnteringCanceled, "canceled");
        listen(Seats().CarExiting, "exiting");
        listen(Seats().CarExited, "exited");
        Seats().EngineStarted.Subscribe(_ears, [=](Car&, Character& who) { log("engine on", who); });
        Seats().EngineEnded.Subscribe(_ears, [=](Car&, Character& who) { log("engine off", who); });
    }

    static Car& Parked(std::string_view model = "car_small", bool isDelivery = false) {
        return Cars().InstantiateTransport({&Content::Get<Car>(model), Spot, {}, isDelivery});
    }

    static Citizen& AddCitizen(Vector3 place = {15, 0, -15}) {
        auto& citizen = Clone(Content::Get<Citizen>("citizen"), Pose{place});
        citizen.Init();
        Units().CreateNpcCharacterUnit(citizen, UnitRole::Neutral, 1000, {});
        return citizen;
    }

    // Seats the citizen without any door movement, then clears the log, so that it begins with the
    // test's own actions.
    Citizen& AddOccupant(Car& car, bool isPassenger) {
        Citizen& citizen = AddCitizen();
        Seats().EnterInstant(car, citizen, !isPassenger, isPassenger);
        Heard.clear();
        return citizen;
    }

    static void WalkUpTo(Car& car, bool isPassengerDoor = false) {
        // The start is 1.5 m outside the door, to the left for the driver and to the right for the
        // passenger. The offset is along the world's x axis, so it fits only a car that has not
        // been turned.
        Put(car.Doors().GetDoor(isPassengerDoor).EnterPoint->Position() + Vector3(isPassengerDoor ? 1.5f : -1.5f, 0, 0));
        Service().CarEnterer().ForceEnterCar(car);
    }

    static void BeginEntry(Car& car) {
        WalkUpTo(car);
        // A failed ASSERT leaves only this helper, not the test that called it; the test goes on
        // with the failure recorded.
        ASSERT_TRUE(RunUntil([] { return Seats().IsTransitioning(Me()); }, 3));
    }

    static void GetIn(Car& car) {
        WalkUpTo(car);
        ASSERT_TRUE(RunUntil([&] { return Seats().HasDriver(car, Me()); }, 6));
    }

    // Being out of the car is not enough: the character must also be at the top of the scene,
    // moved by physics again, with its skin back at full scale and no offset, and standing on the
    // ground.
    static void ExpectFree(const Character& character) {
        EXPECT_FALSE(Seats().HasTransport(character) || Seats().IsTransitioning(character));
        EXPECT_TRUE(character.IsActiveInTree() && character.IsEnabled() && !character.GetObject().Parent());
        EXPECT_FALSE(character.PhysicsBody()->IsKinematic());
        EXPECT_NEAR(character.Skin().GetObject().LocalScale().x, 1, 0.001);
        EXPECT_LT(character.Skin().GetObject().LocalPosition().Length(), 0.001);
        EXPECT_NEAR(character.GetObject().Position().y, 0, 0.1);
        // The sphere reaches from 0.45 to 0.95 m above the feet, so it finds a car or wall at body
        // height without meeting the ground.
        EXPECT_FALSE(Physics::Touches(
            Shape::Sphere(0.25f), {character.GetObject().Position() + WorldUp * 0.7f}, LayerMasks::Cars | LayerMasks::Walls));
    }

    std::vector<std::string> Heard;

private:
    Owner _ears;
};

TEST_F(SeatsTest, EachWayInRaisesItsEventsInOrder) {
    struct Case {
        const char* Model;
        bool ByPassengerDoor, HasDriver, HasPassenger, MayThrow;
        std::vector<std::string> Events;
    };

    // Who sits where decides the order. An occupant thrown from the door being used leaves while
    // the player gets in, so "exited other" comes last. A driver met through the passenger door of
    // the small car is out completely, engine off included, before the player's engine starts. A
    // passenger who may not be thrown stays and raises nothing.
    const Case cases[] = {
        {"car_small", false, false, false, true, {"entering", "engine on", "entered"}},
        {"car_van", true, false, false, true, {"entering", "engine on", "entered"}},
        {"car_small", false, true, false, true, {"entering", "exiting other", "engine on", "entered", "exited other"}},
        {"car_van", true, false, true, true, {"entering", "exiting other", "engine on", "entered", "exited other"}},
        {"car_small", true, false, true, false, {"entering", "engine on", "entered"}},
        {"car_small", true, true, false, true, {"entering", "exiting other", "engine off other", "exited other", "engine on", "entered"}},
        {"motorbike", false, false, false, true, {"entering", "engine on", "entered"}},
    };
    for (const Case& one : cases) {
        SCOPED_TRACE(&one - cases);
        Car& car = Parked(one.Model);
        Seats().SetPassengerThrowAllowed(car, one.MayThrow);
        Citizen* other = one.HasDriver || one.HasPassenger ? &AddOccupant(car, one.HasPassenger) : nullptr;
        Heard.clear();
        WalkUpTo(car, one.ByPassengerDoor);
        Run(4.5f);
        EXPECT_THAT(Heard, ElementsAreArray(one.Events));
        EXPECT_TRUE(Seats().HasDriver(car, Me()));
        if (other && one.MayThrow) ExpectFree(*other);
        if (other && !one.MayThrow) {
            EXPECT_EQ(Seats().TryGetSeatedCharacter(car, true), other);
            // The passenger who kept the seat is taken out before the log is cleared, so those
            // events do not mix with the player's exit.
            Seats().ExitInstant(*other);
        }
        // The next case puts its car on the same spot, so the citizen is taken out of the way.
        if (other) other->SetActive(false);

        Heard.clear();
        Service().CarEnterer().OnExitPress();
        Service().CarEnterer().OnExitPress(); // a second press changes nothing
        Run(1.5f);
        EXPECT_THAT(Heard, ElementsAre("exiting", "engine off", "exited"));
        ExpectFree(Me());
        Park(car);
    }
}

TEST_F(SeatsTest, TheStickCancelsAnEntryOnlyWhenHeldLongEnough) {
    Car& car = Parked();
    BeginEntry(car);
    Run(0.45f);
    // Counted from the start of the entry, this push lasts from 0.45 to 1.0 s and cancels. The one
    // below, from 0.65 to 0.9 s, is too short and the entry goes on.
    Hold({0, -1}, 0.55f);
    Hold({}, 1);
    EXPECT_THAT(Heard, ElementsAre("entering", "canceled"));
    ExpectFree(Me());
    EXPECT_TRUE(Service().Movement().IsEnabled());

    BeginEntry(car);
    Run(0.65f);
    Hold({0, -1}, 0.25f);
    Hold({}, 1);
    EXPECT_TRUE(Seats().HasDriver(car, Me()));
}

TEST_F(SeatsTest, ACarThatIsParkedMidwayLeavesNobodyStuck) {
    for (float moment : {0.1f, 0.7f, 1.1f, 1.6f}) { // opening, throwing, landing, closing
        SCOPED_TRACE(moment);
        Car& car = Parked();
        Citizen& driver = AddOccupant(car, false);
        BeginEntry(car);
        Run(moment);
        // No frame runs between these two calls, so the exit has to be dealt with while the player
        // is still halfway in and the car is about to go.
        Seats().ScheduleInstantExit(car, 0, 0);
        Cars().DestroyCar(car);
        Run(1);
        // Which events come before the cancel depends on the moment, so only the cancel itself is
        // required.
        EXPECT_THAT(Heard, testing::Contains("canceled"));
        ExpectFree(Me());
        ExpectFree(driver);
        EXPECT_TRUE(Service().Movement().IsEnabled());
        driver.SetActive(false);
    }
    Car& car = Parked();
    GetIn(car);
    // The reverse case: the player is already on the way out when the car goes, and no instant
    // exit has been scheduled.
    Seats().Exit(Me());
    Run(0.1f);
    Cars().DestroyCar(car);
    Run(0.5f);
    ExpectFree(Me());
}

TEST_F(SeatsTest, ADriverWhoVanishesLeavesAnEmptySeat) {
    Car& car = Parked();
    Citizen& driver = AddOccupant(car, false);
    // Clear comes before the citizen is switched off, as it is what empties the seat; the checks
    // below run without a frame in between.
    Seats().Clear(driver);
    driver.SetActive(false);
    EXPECT_FALSE(Seats().HasTransport(driver)); // or it would be unhurt when it is used again
    EXPECT_TRUE(Seats().IsEmpty(car));
    GetIn(car); // throws nobody out
}

TEST_F(SeatsTest, APlayerKilledAtTheDoorStaysDown) {
    Car& car = Parked();
    BeginEntry(car);
    Run(0.4f);
    Services::Get<UnitService>().TakeDamage({nullptr, Me(), 10000, DamageType::Instant, {}});
    // The entry has already logged "entering", so there is a last element to read.
    ASSERT_TRUE(RunUntil([&] { return Heard.back() == "canceled"; }, 10));
    EXPECT_FALSE(Service().Movement().IsEnabled());
    EXPECT_NE(&Me().RootSceneObject(), &Me().GetObject()); // still a ragdoll
    EXPECT_FALSE(Seats().HasDriver(car));
}

TEST_F(SeatsTest, ThrownOutOccupantsTakeDamageByTheirPlace) {
    Car& car = Parked();
    Citizen &driver = AddOccupant(car, false), &passenger = AddOccupant(car, true);
    Services::Get<UnitService>().TakeDamage({nullptr, driver, 7, DamageType::Projectile, {}}); // the seated are safe
    Seats().ScheduleInstantExit(car, 5, 0);
    // Both began with 1000. The same argument of 5 costs the driver 50 and the passenger 100, and
    // the 7 from the projectile is missing from the driver's loss. No frame has run, so the damage
    // is dealt within the call.
    EXPECT_EQ(Units().GetHealth(driver), 950);
    EXPECT_EQ(Units().GetHealth(passenger), 900);
    Run(0.5f);
    driver.SetActive(false);

    GetIn(car);
    float health = Units().GetHealth(Me());
    // The passenger only starts to get in here and is still on the way 0.2 s later, when the exit
    // is scheduled.
    Seats().Enter(car, passenger, false, true, *car.Doors().GetDoor(true).EnterPoint, false);
    Run(0.2f);
    Seats().ScheduleInstantExit(car, 5, 0);
    Seats().ScheduleInstantExit(car, 50, 0); // no occupant is scheduled twice
    // The player is still seated after 1.9 s and out by 2.05 s. The loss of 5 rather than 50 or 55
    // shows that the second call was ignored and not added.
    Run(1.9f);
    EXPECT_TRUE(Seats().HasTransport(Me()));
    Run(0.15f);
    EXPECT_FALSE(Seats().HasTransport(Me()));
    EXPECT_NEAR(Units().GetHealth(Me()), health - 5, 0.5);
    EXPECT_TRUE(Seats().HasTransport(passenger)); // it was not seated yet
}

TEST_F(SeatsTest, AnExitNeverEndsInAWallOrUnderTheGround) {
    Content::Read("templates/seat_wall.txt", "{name: seat_wall, layer: Walls, box: [0.6, 3, 6]}");
    Car& car = Parked();
    for (float roll : {90.f, -90.f, 180.f}) {
        SCOPED_TRACE(roll);
        // The car is reused, so it is set upright and stopped before each entry; the last round
        // left it tipped over.
        car.BaseTransform().SetPose({Spot, {}});
        car.StopRigidBody();
        GetIn(car);
        // The car's origin is at ground level when it stands, so it is raised by 0.95 m to lie on
        // its side and by 1.7 m to lie on its roof without sinking in.
        car.BaseTransform().SetPose({Spot + WorldUp * (roll == 180 ? 1.7f : 0.95f), FromEuler({0, 0, roll})});
        ASSERT_TRUE(RunUntil([&] { return Cars().IsTransportAtBadRotation(car); }, 2));
        Seats().Exit(Me());
        EXPECT_FALSE(Seats().HasTransport(Me())); // at once
        Run(0.25f);
        ExpectFree(Me());
    }

    for (int walls : {1, 2}) {
        car.BaseTransform().SetPose({Spot, {}});
        car.StopRigidBody();
        GetIn(car);
        std::vector<Object*> made;
        for (int i = 0; i < walls; ++i)
            made.push_back(&Clone(Content::Get<Object>("seat_wall"), Pose{Spot + Vector3(i ? 1.3f : -1.3f, 0, 0)}));
        Seats().Exit(Me());
        Run(1.5f);
        ExpectFree(Me());
        if (walls == 1) EXPECT_GT(Place().x, 1); // by the other door
        if (walls == 2) EXPECT_LT(std::abs(Place().x), 1); // behind or in front of the car
        for (Object* wall : made) wall->Destroy();
        // Gives the removed walls a moment to leave the physics before the next round.
        Run(0.1f);
    }

    // A corner beside each door: the way to the door point is clear, but there is no room for a body.
    Content::Read("templates/seat_corner.txt", "{name: seat_corner, layer: Walls, box: [1, 3, 1]}");
    car.BaseTransform().SetPose({Spot, {}});
    car.StopRigidBody();
    GetIn(car);
    for (bool isPassenger : {false, true}) {
        Vector3 door = car.Doors().GetDoor(isPassenger).EnterPoint->Position();
        Clone(Content::Get<Object>("seat_corner"), Pose{door + Vector3(isPassenger ? 0.2f : -0.2f, 0, -0.58f)});
    }
    Run(0.1f);
    // Leaves at once, so the player has no walk from the door in which to get clear of the corner;
    // the place must be right immediately.
    Seats().ExitInstant(Me());
    EXPECT_FALSE(Physics::Touches(Shape::Sphere(0.2f), {Me().GetObject().Position() + WorldUp}, LayerMasks::Walls, Triggers::Skip));
}

TEST_F(SeatsTest, ADeliveryCarIsBrokenIntoFirst) {
    Car& car = Parked("car_van", true);
    WalkUpTo(car);
    Run(1.5f);
    Hold({0, -1}, 0.2f); // gives up
    Hold({}, 3);
    // The break-in comes before the entry proper, so giving up during it raises neither "entering"
    // nor "canceled".
    EXPECT_THAT(Heard, testing::IsEmpty());
    EXPECT_TRUE(Service().IsInMovementState<RunState>());
    ExpectFree(Me());

    WalkUpTo(car);
    Run(0.8f);
    // The weak push lasts a full second and still does not stop the break-in, while the full push
    // of 0.2 s above did. After 0.8 + 1 + 1.2 = 3 s the theft is not complete; 2.5 s later it is,
    // and the player drives.
    Hold({0.3f, 0}, 1); // a light touch does not
    Hold({}, 1.2f);
    EXPECT_FALSE(Cars().IsTheftCompleted(car));
    Run(2.5f);
    EXPECT_TRUE(Cars().IsTheftCompleted(car));
    EXPECT_TRUE(Seats().HasDriver(car, Me()));
}

TEST_F(SeatsTest, TheButtonOffersTheOwnCarWithinSevenMetresAndAFightEndsTheDrive) {
    auto& button = UISystem::Get<UITransportEnterButton>();
    auto& spawnButton = UISystem::Get<UITransportSpawnButton>();
    auto& hud = Services::Get<HudVisibilitySwitcher>();
    hud.StopTemporaryInvisibility(false);
    hud.SetVisible(HudElementType::TransportEnterButton, true, false);
    Services::Get<CameraMover>().ForceIntro = false;
    Clone(Content::Get<Object>("own_car"));
    Put(Spot);
    Services::Get<PlayerManualSpawnCarService>().Activate(); // as the story does
    spawnButton.PressedSpawn.Raise();
    ASSERT_TRUE(RunUntil([] { return Seats().HasTransport(Me()); }, 3));
    Car& car = Seats().Get(Me());
    // The car appears 1.5 m to the right of where the player stood, which puts its driver's side
    // towards the player.
    EXPECT_NEAR(car.GetPosition().x, Spot.x + 1.5f, 0.1);
    Run(0.1f);
    EXPECT_TRUE(button.IsActive());

    // While this handle is held, the seated player is put out and the button goes; Now ends the
    // ban so that the distances can be tested.
    Undo noCars = Service().SetTransportEnterAllowed(false);
    Run(1.5f);
    ExpectFree(Me());
    EXPECT_FALSE(button.IsActive());
    noCars.Now();

    Vector3 door = car.Doors().GetDoor(false).EnterPoint->Position();
    // Distance is measured from the driver's door point, not from the car's centre. The camera is
    // moved along, so that it does not trail behind at the previous place.
    auto standAt = [&](float distance) {
        Put(door - Vector3(0, 0, distance));
        Services::Get<CameraMover>().ForcePlayerCameraOrientation({Place(), {}});
        Run(0.5f);
    };
    for (auto [distance, isOffered] : {std::pair(6.8f, true), {7.2f, false}}) {
        standAt(distance);
        EXPECT_EQ(button.IsActive(), isOffered) << distance;
        // The two buttons exclude each other: at 6.8 m the player is offered the car that is
        // there, at 7.2 m a new one.
        EXPECT_EQ(hud.IsVisible(HudElementType::TransportSpawnButton), !isOffered);
    }
    hud.StartTemporaryInvisibility(true);
    for (float distance : {6.8f, 7.2f}) {
        // Crossing the limit while the HUD is hidden would normally swap the buttons, so this
        // tries to bring the spawn button out.
        standAt(distance);
        Run(1);
    }
    EXPECT_EQ(spawnButton.Alpha(), 0) << "it does not show alone";
    hud.StopTemporaryInvisibility(true);
    Run(0.5f);
    EXPECT_EQ(spawnButton.Alpha(), 1);
}

TEST_F(SeatsTest, TheCameraNeverJumps) {
    Services::Get<CameraMover>().ForceIntro = false;
    const Object& camera = Services::Get<MainCameraService>().CameraTransform();
    // Compares the camera before and after each frame and keeps the largest move and turn, so one
    // bad frame among many fails the test.
    auto watch = [&](float seconds) {
        float step = 0, turn = 0;
        for (int i = 0; i < seconds * 60; ++i) {
            Pose before = camera.GetPose();
            App::RunFrame();
            step = std::max(step, Distance(before.Position, camera.Position()));
            turn = std::max(turn, Angle(before.Rotation, camera.Rotation()));
        }
        EXPECT_LT(step, 0.9f); // a half circle in a second comes to 0.5 m a frame
        EXPECT_LT(turn, 6);
    };
    // 179 and -120 degrees lie on either side of the half turn, where angles change sign and a
    // blend could go the long way round.
    for (float heading : {0.f, 90.f, 179.f, -120.f}) {
        for (bool isCanceled : {true, false}) {
            SCOPED_TRACE(Format("{0} {1}", heading, isCanceled));
            Car& car = Spawn("car_small", Spot - Field, {0, heading, 0});
            // The offset is given in the door's own space, so the player starts two metres outside
            // it at any heading.
            Put(car.Doors().GetDoor(false).EnterPoint->PointToWorld({-2, 0, 0}));
            Run(3);
            Service().CarEnterer().ForceEnterCar(car);
            watch(0.8f);
            // The tiny push stays on through the next two seconds, until it is released below.
            if (isCanceled) Hold({0, 0.01f}, 0);
            watch(2);
            Hold({}, 0);
            EXPECT_EQ(Services::Get<CameraMover>().IsCarCameraLerpCompleted(), !isCanceled);
            // Also pressed after a cancelled entry, when there is no car to leave; the camera must
            // stay smooth then too.
            Service().CarEnterer().OnExitPress();
            watch(2);
            Park(car);
        }
    }
}

TEST_F(SeatsTest, TheViewWidensWithSpeedUntilThePlayerGetsOut) {
    Services::Get<CameraMover>().ForceIntro = false;
    auto& camera = Services::Get<MainCameraService>().GameplayCamera();
    float onFoot = camera.FieldOfView();
    Car& car = SpawnWithPlayer();
    Hold({0, 1}, 0);
    ASSERT_TRUE(RunUntil([&] { return SpeedOf(car) > 14; }, 10));
    EXPECT_GT(camera.FieldOfView(), onFoot + 1);
    Run(8);
    EXPECT_GT(camera.FieldOfView(), onFoot + 5);
    EXPECT_LT(camera.FieldOfView(), onFoot + 10); // the reset is not blended
    Seats().Exit(Me());
    // An exact comparison with no frame run since the exit: the view has to be reset within the
    // call.
    EXPECT_EQ(camera.FieldOfView(), onFoot);
}

TEST_F(SeatsTest, ALookFromACarReturnsToTheCarAndKeepsThePlayerSeated) {
    Services::Get<CameraMover>().ForceIntro = false;
    auto& looks = Services::Get<CameraAnchorService>();
    const Object& camera = Services::Get<MainCameraService>().CameraTransform();
    Car& car = SpawnWithPlayer();
    Run(2);
    Vector3 behindCar = camera.Position();

    // The routine turns to a far point and stays there; the view does not return until
    // ReturnRoutine is started.
    looks.StartRoutine(looks.LookAtRoutine(Field + Vector3(30, 0, 30)));
    Hold({0, 1}, 2);
    Hold({}, 0.1f);
    EXPECT_GT(Distance(camera.Position(), behindCar), 20);
    EXPECT_LT(SpeedOf(car), 0.1); // the stick does nothing during the look

    RoutineHandle returning = looks.StartRoutine(looks.ReturnRoutine());
    ASSERT_TRUE(RunUntil([&] { return !returning.IsRunning(); }, 2));
    EXPECT_LT(Distance(camera.Position(), behindCar), 0.1);
    // The return gives control back to the car, not to walking, which must stay off as long as the
    // player is seated.
    EXPECT_FALSE(Service().Movement().IsEnabled());
    Hold({0, 1}, 1);
    EXPECT_GT(SpeedOf(car), 2);
}

TEST_F(SeatsTest, APresentationHoldsTheCarAndNeverFreesASeatedPlayer) {
    Content::Read("templates/seat_tour.txt", R"({name: seat_tour,
        CameraPresentationObject: {id: seat_tour, cameraPresentationData: [{Point: view, FlyDuration: 3}]},
        children: [{name: view, at: [0, 9, 0], turn: [40, 90, 0]}]})");
    Clone(Content::Get<Object>("seat_tour"));
    auto& presentations = Services::Get<CameraPresentationService>();
    // The scene is added after the clone, so that the tour is there when the service takes the
    // scene in.
    presentations.AddScene(Scenes::Active());
    auto play = [&] { return presentations.StartRoutine(presentations.PlayPresentationRoutine("seat_tour")); };

    Car& car = Parked();
    BeginEntry(car); // the entry ends while the presentation plays
    RoutineHandle playing = play();
    ASSERT_TRUE(RunUntil([&] { return !playing.IsRunning(); }, 10));
    ASSERT_TRUE(Seats().HasDriver(car, Me()));
    // Whoever ends last, the presentation or the entry, walking must not be switched on for a
    // player who now drives.
    EXPECT_FALSE(Service().Movement().IsEnabled());

    Run(1); // the black screen fades
    Hold({0, 1}, 0.7f);
    ASSERT_GT(SpeedOf(car), 2);
    playing = play();
    // At over 2 m/s the car would roll about four metres in the next two seconds; staying within
    // 0.2 m shows that it is held.
    Vector3 place = car.GetPosition();
    Run(2);
    EXPECT_LT(Distance(car.GetPosition(), place), 0.2);
    ASSERT_TRUE(RunUntil([&] { return !playing.IsRunning(); }, 10));
    Hold({}, 1);
    Hold({0, 1}, 0.7f);
    EXPECT_GT(SpeedOf(car), 2);
}

} // namespace
} // namespace Vantor
