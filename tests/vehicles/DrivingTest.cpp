/*
 * Drives cars, vans and motorbikes with a simulated stick and checks speed, steering, grip,
 * lights, assisted driving and forced stops. Hold sets the stick and lets time pass with it, and
 * the stick keeps its place during a later Run. Tests of the EachVehicle kind run once for each of
 * three vehicles and read the top speed from the vehicle's own configuration, so their limits hold
 * for slow and fast ones alike. Speeds are signed, with negative values for reversing.
 */
#include "core/utility/DeveloperSwitch.h"
#include "core/utility/NumberExt.h"
#include "vehicles/body/Motorbike.h"
#include "world/day_night/DayNightCycleProvider.h"

#include "support/CarStage.h"

namespace Vantor {

using testing::AllOf;
using testing::Gt;
using testing::Lt;

TEST(Transmission, ShiftsUpWithAGapAndDownWithout) {
    const Curve falling{{{0, 1, -0.5f, -0.5f}, {1, 0.5f, -0.5f, -0.5f}}};
    // The first gear covers speeds 0 to 4 with push 2, the second 3 to 10 with push 1 and a gap of
    // 0.1 s. Stretched to a top speed of 20 and a push of 10, they cover 0 to 8 and 6 to 20.
    const TransportGear gears[] = {{0, 4, 2, falling, 0}, {3, 10, 1, falling, 0.1f}};
    TransportTransmission box(20, 10, gears); // twice the speeds, five times the push
    // Speed 4 is half of the first gear, where the curve gives 0.75, and 0.75 * 2 * 5 = 7.5.
    EXPECT_FLOAT_EQ(box.GetCurrentAcceleration(4), 7.5f);
    EXPECT_FLOAT_EQ(box.GetCurrentAcceleration(-3), 5);
    // 7.99 lies in both gears, 0 to 8 and 6 to 20, and the upper one is chosen.
    EXPECT_EQ(box.GetCurrentGearAndPercentage(7.99f).Gear, 1);

    box.Update(8.1f, 0.02f);
    // Right after shifting up there is no push, as only 0.02 s of the 0.1 s gap have passed. The
    // next update ends the gap.
    EXPECT_EQ(box.GetCurrentAcceleration(8.1f), 0);
    box.Update(25, 0.11f); // beyond every gear
    // Beyond the last gear the end of its curve counts: 0.5 * 1 * 5 = 2.5.
    EXPECT_FLOAT_EQ(box.GetCurrentAcceleration(25), 2.5f);
    box.Update(6.5f, 0.02f); // the gears overlap
    EXPECT_EQ(box.GetCurrentGearAndPercentage(6.5f).Gear, 1);
    // Below 6 only the first gear fits. Its own gap is 0, so shifting down does not interrupt the
    // push.
    box.Update(5.9f, 0.02f);
    EXPECT_EQ(box.GetCurrentGearAndPercentage(5.9f).Gear, 0);
    EXPECT_FALSE(box.AtNoGasPeriod());
}

class Driving : public CarStage {};

class EachVehicle : public CarStage, public testing::WithParamInterface<const char*> {
protected:
    static float TopSpeed(const Car& car) { return Cars().GetContext(car).Config->MovementConfig->MaxSpeed; }
};

INSTANTIATE_TEST_SUITE_P(, EachVehicle, testing::Values("car_small", "car_van", "motorbike"));

TEST_P(EachVehicle, ReachesItsTopSpeedBrakesWithinASecondAndReverses) {
    Car& car = SpawnWithPlayer(GetParam());
    Hold({0, 1}, 2.5f);
    EXPECT_GT(SpeedOf(car), 0.65f * TopSpeed(car));
    Hold({0, 1}, 8);
    EXPECT_NEAR(SpeedOf(car), TopSpeed(car), 0.2f);
    EXPECT_NEAR(car.GetPosition().x, 0, 0.5f);
    EXPECT_NEAR(car.GetPosition().y, Field.y, 0.02f);

    // Letting go brakes, but gently at first: after 0.3 s the car still rolls faster than 5, and
    // after 0.95 s in all it stands.
    Hold({}, 0.3f);
    EXPECT_GT(SpeedOf(car), 5) << "a lifted finger must not stop the car like a wall";
    Hold({}, 0.65f);
    EXPECT_NEAR(SpeedOf(car), 0, 0.1f);

    Hold({0, -1}, 8);
    EXPECT_THAT(SpeedOf(car), AllOf(Lt(-4), Gt(-10)));
    Hold({1, -1}, 0.6f);
    // The car is already reversing when the stick goes to the right, so the nose turns left and
    // the yaw falls.
    EXPECT_LT(To180(car.GetEulerAngles().y), -10) << "the tail swings to the right";
    Hold({0, 1}, 1.5f);
    EXPECT_GT(SpeedOf(car), 3);
}

TEST_P(EachVehicle, StaysOnItsWheelsInASlalomAtFullSpeed) {
    Car& car = SpawnWithPlayer(GetParam(), {0, 0, -300});
    Hold({0, 1}, 6);
    float steepest = 0;
    for (int i = 0; i < 120; ++i) {
        // The side changes every 12 rounds, that is every 1.2 s. The first 6 s are driven with
        // gas, the other 6 s with the stick purely sideways.
        Hold({i / 12 % 2 ? -1.0f : 1.0f, i < 60 ? 1.0f : 0.0f}, 0.1f);
        steepest = std::max(steepest, Angle(car.Up(), WorldUp));
        ASSERT_TRUE(Cars().IsOnGround(car)) << i;
    }
    EXPECT_LT(steepest, 35);
    // Two seconds without steering must be enough to stand upright again, whatever lean the slalom
    // left.
    Hold({}, 2);
    EXPECT_LT(Angle(car.Up(), WorldUp), 2);
}

TEST_P(EachVehicle, StandsAtAWallUntilItsDriverReverses) {
    Car& car = SpawnWithPlayer(GetParam(), {0, 0, WallZ - 8});
    Hold({0, 1}, 3);
    Vector3 atWall = car.GetPosition();
    // Pushing on for 6 s must neither move the car along the wall nor let it climb or turn away.
    Hold({0, 1}, 6);
    EXPECT_LT(Distance(car.GetPosition(), atWall), 0.5f);
    Hold({0, -1}, 2);
    EXPECT_LT(car.GetPosition().z, atWall.z - 3);
}

TEST_P(EachVehicle, DrivesForwardAgainAsSoonAsTheStickPointsThere) {
    Car& car = SpawnWithPlayer(GetParam());
    for (float side : {-1.0f, 1.0f}) {
        Hold({0, -1}, 3);
        float heading = car.GetEulerAngles().y;
        Hold({side, 0.5f}, 1.5f);
        EXPECT_GT(SpeedOf(car), 1);
        // Multiplying by the side makes one check serve both directions: a turn of -12 degrees
        // with the stick to the left counts as 12.
        EXPECT_GT(To180(car.GetEulerAngles().y - heading) * side, 10);
    }
}

TEST_P(EachVehicle, TurnsToTheSideThatAThumbPointsToHoweverLongItStood) {
    Car& car = SpawnWithPlayer(GetParam());
    // The pauses come in pairs that differ by 0.02 s, so the outcome may not depend on which
    // physics step the stick moves in.
    for (float pause : {0.5f, 0.52f, 1.0f, 1.02f}) { // one more physics step, too
        Hold({0, -1}, 1);
        Hold({}, 1 + pause);
        float heading = car.GetEulerAngles().y;
        Hold({1, -1}, 0.8f);
        // From a standstill the stick to the back right means driving forward and turning right.
        // Only a car that is already reversing goes on backwards with the same stick.
        EXPECT_GT(SpeedOf(car), 0) << pause;
        EXPECT_GT(To180(car.GetEulerAngles().y - heading), 5) << pause;
        Hold({}, 1.5f);
    }
}

TEST_P(EachVehicle, IsRolledBackOntoItsWheelsBySteering) {
    for (float roll : {180.0f, 90.0f, -90.0f}) {
        for (float side : {-1.0f, 1.0f}) {
            Car& car = SpawnWithPlayer(GetParam());
            // Drops the vehicle from 2.4 m on its roof or on either side; the 3 s let it come to
            // rest before the steering begins.
            car.BaseTransform().SetPose({Field + WorldUp * 2.4f, FromEuler({0, 30, roll})});
            Hold({}, 3);
            // On its roof a car cannot be entered. The motorbike is left out of this check.
            if (roll == 180 && !dynamic_cast<Motorbike*>(&car)) EXPECT_FALSE(Cars().IsAvailableToSeat(car));
            Hold({side, 0.3f}, 0);
            EXPECT_TRUE(RunUntil([&] { return car.Up().y > 0.95f && Cars().IsOnGround(car); }, 6)) << roll << " " << side;
            Hold({}, 1);
            EXPECT_TRUE(Cars().IsAvailableToSeat(car)) << roll << " " << side;
            // The next round spawns a vehicle at the same place, so this one has to go first.
            Park(car);
        }
    }
}

TEST_F(Driving, GripsInTownAndDriftsAtSpeedLeavingMarks) {
    Car& car = SpawnWithPlayer();
    WheelFxVisualiser& wheels = *Cars().GetContext(car).WheelsFxVisualiser;
    // Looks for an active trail under the car itself, so a result of null means that no wheel is
    // drawing a mark now.
    auto hasMarks = [&] { return car.GetObject().FindDown<TrailRenderer>(Inactive::Skip); };
    Hold({0, 1}, 1);
    Hold({1, 1}, 0.6f);
    EXPECT_THAT(To180(car.GetEulerAngles().y), AllOf(Gt(20), Lt(60)));
    // Neither of the two may be true here, while at full speed below both must be. Driving
    // straight for a second ends both again.
    EXPECT_FALSE(wheels.IsDrifting() || hasMarks());
    Hold({0, 1}, 6);
    Hold({1, 0}, 0.9f);
    EXPECT_TRUE(wheels.IsDrifting() && hasMarks());
    EXPECT_GT(SpeedOf(car), 14);
    Hold({0, 1}, 1);
    EXPECT_FALSE(wheels.IsDrifting() || hasMarks());
}

TEST_F(Driving, TheMotorbikeLeansIntoTurnsWithItsHandlebar) {
    Car& bike = SpawnWithPlayer("motorbike");
    Hold({0, 1}, 2);
    Hold({1, 0}, 1.5f);
    // A right turn gives a negative roll. It must be visible, beyond 8 degrees, but stay under 35.
    EXPECT_THAT(To180(bike.GetEulerAngles().z), AllOf(Lt(-8), Gt(-35)));
    Object& handlebar = *bike.BaseTransform().FindChild("visual/handlebar");
    EXPECT_NEAR(To180(ToEuler(handlebar.LocalRotation()).y), 22, 3);
}

TEST_F(Driving, LightsFollowThePedalsAndTheNight) {
    using enum CarLightEffectProvider::Type;
    Car &parked = Spawn("car_small", {10, 0, 0}), &car = SpawnWithPlayer();
    // Lists the shining lights in the order in which the car holds them, so the checks with
    // ElementsAre depend on that order too.
    auto shining = [](const Car& of) {
        std::vector<CarLightEffectProvider::Type> types;
        for (const auto& light : of.LightEffectProviders())
            if (light->IsShining()) types.push_back(light->MyType);
        return types;
    };
    Hold({0, 1}, 3);
    EXPECT_THAT(shining(car), testing::IsEmpty());
    EXPECT_EQ(car.LightRendererProviders()[0]->Glow(), 0);
    Hold({}, 0.3f);
    EXPECT_THAT(shining(car), testing::ElementsAre(BrakeLights));
    EXPECT_EQ(car.LightRendererProviders()[0]->Glow(), 1);
    Services::Get<IDayNightCycleProvider>().SetTimeOfDay(23);
    Hold({0, -1}, 2);
    EXPECT_THAT(shining(car), testing::ElementsAre(FrontLights, ReverseLights));
    // Night alone does not light a car; the parked one without a driver stays dark.
    EXPECT_THAT(shining(parked), testing::IsEmpty());

    for (Key key : {Key::V, Key::B}) Input::Put(key, true); // keys for testing: they need the developer switch, and B wins over V
    Hold({0, -1}, 0.6f);
    EXPECT_THAT(shining(car), testing::ElementsAre(FrontLights, ReverseLights));
    DeveloperSwitch::SetOn(true);
    // The stick still points backwards, but now the held keys count, and the brake lights take the
    // place of the reverse lights.
    Hold({0, -1}, 0.6f);
    EXPECT_THAT(shining(car), testing::UnorderedElementsAre(FrontLights, BrakeLights));
}

TEST_F(Driving, AssistedDrivingKeepsToItsLineAndAReleaseIgnoresTheStick) {
    Car& car = SpawnWithPlayer("car_small", {-3, 0, 0}, {0, 8, 0});
    // The car starts 3 m beside the line and is turned 8 degrees from it, with the stick
    // untouched. Going straight on, it would move about 8 m sideways in 60 m and leave the band of
    // 3 m, so the assistance has to steer as well as give gas.
    Service().ForceTransportGas({Field, {0, 0, 1}});
    Hold({}, 8);
    EXPECT_GT(SpeedOf(car), 12);
    EXPECT_NEAR(car.GetPosition().x, 0, 3);
    Service().DisableForceTransportGas();

    Undo atTheStart = Service().ActivateCarControlsRelease(false);
    // With false the release lets the car roll: pulling the stick back for 0.8 s hardly slows it.
    // With true, below, it is brought to a stop.
    Hold({0, -1}, 0.8f);
    EXPECT_GT(SpeedOf(car), 10) << "it rolls on";
    Undo inAFilm = Service().ActivateCarControlsRelease(true);
    Hold({0, 1}, 1.2f);
    EXPECT_NEAR(SpeedOf(car), 0, 0.01f);
    // The releases are ended one by one. The driver gets the car back only when both are gone, in
    // whichever way they differ.
    inAFilm.Now();
    Hold({0, 1}, 0.5f);
    EXPECT_NEAR(SpeedOf(car), 0, 0.01f) << "the other release goes on";
    atTheStart.Now();
    Hold({0, 1}, 0.5f);
    EXPECT_GT(SpeedOf(car), 1);
}

TEST_F(Driving, FlatAndSoftControlsReadTheStickTheirOwnWay) {
    struct Case {
        bool IsFlat, IsSoft;
        Vector2 Stick;
        float Gas, Steering;
    };

    CarController& controls = *Cars().GetContext(SpawnWithPlayer()).Controller;
    // This is about 0.419. The finger makes it 0.44, less the dead zone of 0.05 leaves 0.39, and
    // 0.39 / 0.65 = 0.6, the gas expected with plain controls. Soft controls make 0.45 of the same
    // stick.
    const float partWay = (0.05f + 0.6f * 0.65f) / 1.05f; // 0.6 beyond the dead zone; the test finger overshoots by 5 %
    // With flat controls the stick gives a direction to drive in: pulled straight back it means
    // full gas and no steering.
    for (auto [isFlat, isSoft, stick, gas, steering] : {Case{false, false, {0, partWay}, 0.6f, 0}, {false, true, {0, partWay}, 0.45f, 0},
             {true, false, {0, -1}, 1, 0}, {true, false, {-partWay, 0}, 0.7f, -0.375f}, {true, false, {}, 0, 0}}) {
        Service().SetFlatControlsEnabled(isFlat);
        Service().SetSoftControlsEnabled(isSoft);
        Hold(stick, 1);
        EXPECT_NEAR(controls.Gas(), gas, 0.02f) << isFlat << isSoft;
        EXPECT_NEAR(controls.Steering(), steering, 0.02f) << isFlat << isSoft;
        // In these cases only an untouched stick brakes.
        EXPECT_EQ(controls.Brakes(), stick == Vector2());
    }
}

TEST_F(Driving, ACarThatThePlayerDoesNotDriveMovesEvenlyFromFrameToFrame) {
    Car& car = Spawn();
    Run(0.5f);
    car.SetVelocity({0, 0, 15});
    Run(0.1f);
    for (int i = 0; i < 12; ++i) {
        float before = car.GetPosition().z;
        App::RunFrame();
        // At 15 m/s and 60 frames per second the car should move 0.25 m in a frame. A physics step
        // takes 0.02 s, so showing bare steps would move it by 0 or 0.3 m, which reads as 0 or 18
        // m/s. The first frame is only run, not compared.
        if (i > 0) EXPECT_NEAR((car.GetPosition().z - before) * 60, car.Velocity().z, 0.5f) << i;
    }
}

TEST_F(Driving, ForcedStopsReportAndHandTheControlsBack) {
    Car& car = SpawnWithPlayer();
    std::string log;
    auto stop = [&] { Cars().ForceStop(car, [&] { log += "stop "; }, [&] { log += "fail "; }); };
    Hold({0, 1}, 6);
    stop();
    Run(2);
    // The stick is still held forward, so having speed again shows that the stop has ended and
    // given the controls back.
    EXPECT_GT(SpeedOf(car), 3);
    // Too fast to be stopped in the time allowed, so this stop ends with the second callback,
    // within 1.2 s.
    car.SetVelocity(car.Forward() * 60);
    stop();
    Run(1.2f);
    EXPECT_EQ(log, "stop fail ");

    car.SetVelocity(car.Forward() * 60);
    stop();
    Run(0.5f);
    // The second stop begins 0.5 s after the first. The speed is measured from 1.1 s to 1.4 s,
    // when the first one's time runs out but the second still has to brake.
    stop();
    Run(0.6f);
    float speed = SpeedOf(car);
    Run(0.3f);
    EXPECT_LT(SpeedOf(car), speed - 1) << "the end of the first stop does not end the second one";

    Car& removed = Spawn();
    removed.SetVelocity(removed.Forward() * 60);
    Run(0.1f);
    // Stays empty if the routine is never resumed, so the comparison with false tells an answer
    // from none at all.
    std::optional<bool> answer;
    Owner waiting;
    waiting.StartRoutine([&]() -> Routine { answer = co_await Cars().ForceStopRoutine(removed); });
    Cars().DestroyCar(removed);
    Run(0.1f);
    EXPECT_EQ(answer, false) << "who waits is not left waiting";
}

TEST_F(Driving, ACarInTheSeaDrownsOnceAndSinksSlowly) {
    Car& car = Spawn("car_small", Vector3(40, 1, 0) - Field);
    int drowned = 0;
    Owner listener;
    Cars().GetContext(car).WaterChecker->Drowned.Subscribe(listener, [&] { ++drowned; });
    Run(4);
    // The car stays in the water for the rest of the 4 s, yet the event may come only once.
    EXPECT_EQ(drowned, 1);
    EXPECT_THAT(car.GetPosition().y, AllOf(Lt(-1), Gt(-2)));
    EXPECT_FALSE(Cars().IsAvailableToSeat(car));
}

} // namespace Vantor
