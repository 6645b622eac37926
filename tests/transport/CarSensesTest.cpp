/*
 * Checks what a driver notices and what an engine sounds like, on real cars in the test city. The
 * first two tests place cars, a wall and people around one car and ask a CarObstacleCaster what it
 * sees. The last one drives a car up to speed and into the wall, and reads the list of started
 * sounds from a remembered position, so that earlier sounds do not count.
 */
#include "support/CarStage.h"

#include "city_life/driving/CarObstacleCaster.h"
#include "platform/device/Window.h"
#include "units/character/Humanoids.h"
#include "vehicles/sound/TransportAudioSources.h"

namespace Vantor {
namespace {

class CarSensesTest : public CarStage {
protected:
    // Counts starts, not sounds still playing; since is an index into the list, taken from its
    // size at an earlier moment.
    static int TimesHeard(std::string_view clip, size_t since = 0) {
        return int(std::ranges::count(StartedSounds().subspan(since), clip, [](const StartedSound& sound) { return sound.Clip->Name; }));
    }

    static constexpr CarObstacleCasterConfig Eyes{2, 6, 6, 30, 1, 1.5f, 8, 30};
};

TEST_F(CarSensesTest, DriversSeeCarsAheadAndCrossingButNotBeside) {
    struct Case {
        Vector3 Place, Velocity;
        bool IsClose, IsRightInFront;
    };

    // Place decides most cases, but the car three metres to the side shows why velocity counts: at
    // rest or oncoming it is ignored, while at 5 m/s towards the lane it is close, though still
    // not right in front.
    const Case cases[] = {{{0, 0, 5.5f}, {}, true, true}, {{1.3f, 0, 9}, {}, true, false}, {{0, 0, 12}, {}, false, false},
        {{3, 0, 5}, {}, false, false}, {{3, 0, 5}, {0, 0, -5}, false, false}, {{3, 0, 5}, {-5, 0, 0}, true, false},
        {{-3, 0, 5}, {5, 0, 0}, true, false}};
    Car& car = Spawn();
    CarObstacleCaster caster(Eyes, car);
    for (const Case& one : cases) {
        Car& other = Spawn("car_small", one.Place);
        Run(0.1f);
        // Velocities are set after the frames have run, so the casts read exactly these values and
        // the cars have not yet moved with them.
        car.SetVelocity({0, 0, 1});
        other.SetVelocity(one.Velocity);
        EXPECT_EQ(caster.TryGetCloseCar().has_value(), one.IsClose) << &one - cases;
        EXPECT_EQ(caster.CastCloseCarInFront() == &other, one.IsRightInFront) << &one - cases;
        car.StopRigidBody();
        Park(other);
    }
}

TEST_F(CarSensesTest, DriversSeeWallsAndPeopleInTheLane) {
    Car& car = Spawn("car_small", {0, 0, WallZ - 3});
    CarObstacleCaster caster(Eyes, car);
    Run(0.2f);
    EXPECT_TRUE(caster.CastForwardWall());
    // The person is five metres from the car, nearer than the six at which one is seen below, so
    // only the wall can hide them.
    Put(Field + Vector3(0, 0, WallZ + 2));
    EXPECT_FALSE(caster.HasCharacterInForward(false)); // behind the wall

    car.BaseTransform().SetPosition(Field);
    for (auto [place, isSeen] : {std::pair(Vector3(0.7f, 0, 6), true), {{1.2f, 0, 6}, false}, {{0, 0, 8.5f}, false}, {{0, 0, -4}, false}}) {
        Put(Field + place);
        EXPECT_EQ(caster.HasCharacterInForward(false), isSeen) << place.x << " " << place.z;
    }
    EXPECT_FALSE(caster.CastForwardWall());
}

TEST_F(CarSensesTest, TheEngineIsSilentUntilStartedThenFollowsTheGears) {
    Car& parked = Spawn("car_van", {20, 0, 0});
    Car& car = SpawnWithPlayer();
    Run(1);
    EXPECT_EQ(parked.AudioSources().ActiveEngineSource(), nullptr);
    EXPECT_EQ(TimesHeard("engine_start"), 1);

    size_t before = StartedSounds().size();
    std::vector<std::string> loops;
    float lastPitch = 0, largestDrop = 0;
    // Zero seconds sets the stick and returns at once; it stays pushed through the loop and until
    // the crash.
    Hold({0, 1}, 0);
    for (const SoundSource* last = nullptr; SpeedOf(car) < 19 && Clock::Time() < 60; App::RunFrame()) {
        const SoundSource* source = car.AudioSources().ActiveEngineSource();
        if (source != last) loops.push_back(source->Clip->Name);
        // Pitch is compared only while the source stays the same, so the drop at a change of loop
        // does not count.
        if (source == last) largestDrop = std::max(largestDrop, lastPitch - source->Pitch);
        last = source;
        lastPitch = source->Pitch;
    }
    EXPECT_THAT(loops, testing::ElementsAre("engine_idle", "engine_low", "engine_idle", "engine_low", "engine_idle", "engine_high",
                           "engine_idle", "engine_high"));
    EXPECT_LT(largestDrop, 0.05f); // within a gear the pitch rises
    for (const SoundData& step : Content::Only<SoundConfig>().Steps)
        EXPECT_EQ(TimesHeard(step.Clip->Name, before), 0); // the driver's feet rest

    ASSERT_TRUE(RunUntil([&] { return SpeedOf(car) < 5; }, 40)); // the wall
    Run(0.1f);
    EXPECT_GE(TimesHeard("crash", before), 1);
    EXPECT_FALSE(PlayedHaptics().empty());
    Hold({}, 0);
    Park(car);
    EXPECT_EQ(car.AudioSources().ActiveEngineSource(), nullptr);
}

} // namespace
} // namespace Vantor
