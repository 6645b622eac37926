/*
 * Listens to a car from the start of its engine through its gears into a wall and back to the
 * pool. The stage records started sounds and haptics, and the test compares these records and the
 * active engine source with what the car does.
 */
#include "support/CarStage.h"

#include "platform/device/Window.h"
#include "vehicles/sound/TransportAudioSources.h"

namespace Vantor {
namespace {

class CarSoundTest : public CarStage {
protected:
    static int TimesHeard(std::string_view clip, size_t since = 0) {
        // Counts by clip name from the index since onwards. A caller stores the size of the record
        // beforehand to leave out earlier sounds.
        return int(std::ranges::count(StartedSounds().subspan(since), clip, [](const StartedSound& sound) { return sound.Clip->Name; }));
    }
};

TEST_F(CarSoundTest, TheEngineIsSilentUntilStartedThenFollowsTheGears) {
    Car& parked = Spawn("car_van", {20, 0, 0});
    Car& car = SpawnWithPlayer();
    Run(1);
    EXPECT_EQ(parked.AudioSources().ActiveEngineSource(), nullptr);
    EXPECT_EQ(TimesHeard("engine_start"), 1);

    size_t before = StartedSounds().size();
    std::vector<std::string> loops;
    float lastPitch = 0, largestDrop = 0;
    // Sets the stick without letting time pass; it stays forward until it is released near the end
    // of the test.
    Hold({0, 1}, 0);
    // Notes a clip name whenever the source changes and compares pitches only while it stays the
    // same, so the jump between two gears does not count as a drop. The time limit ends the loop
    // if the car never gets to 19.
    for (const SoundSource* last = nullptr; SpeedOf(car) < 19 && Clock::Time() < 60; App::RunFrame()) {
        const SoundSource* source = car.AudioSources().ActiveEngineSource();
        if (source != last) loops.push_back(source->Clip->Name);
        if (source == last) largestDrop = std::max(largestDrop, lastPitch - source->Pitch);
        last = source;
        lastPitch = source->Pitch;
    }
    // The idle loop returns between any two gears, which are heard here as low, low, high, high.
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
    // Parking alone has to silence the engine.
    Park(car);
    EXPECT_EQ(car.AudioSources().ActiveEngineSource(), nullptr);
}

} // namespace
} // namespace Vantor
