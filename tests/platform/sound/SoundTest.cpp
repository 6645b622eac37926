/*
 * Checks how sound sources start, run on and end, how clips and mixers are read from content text,
 * and what is really audible. Most tests look at the state of a source after a number of frames,
 * counting on sixty frames a second. The last one renders the output into memory through Room and
 * compares peak loudness on the left and right. Its steps build on each other: the turned ear, the
 * cleared mute flag and the restored time scale carry over to what follows.
 */
#include "platform/sound/Sound.h"
#include "platform/base/Reset.h"
#include "platform/content/Content.h"
#include "platform/frame/Frame.h"
#include "platform/sound/Kinds.h"
#include "platform/sound/SoundClipConfig.h"
#include "platform/sound/Speakers.h"
#include "platform/time/Clock.h"

#include <AL/alext.h>
#include <gmock/gmock.h>
#include <numeric>

using namespace Vantor::Platform;
using testing::IsEmpty;

namespace {

// Plays and destroys in the same hook, so the source is asked to play while its object is already
// on the way out.
struct EndsAtOnce : Component { // before the others on its object are switched on

    void OnCreated() override {
        GetObject().Get<SoundSource>().Play();
        GetObject().Destroy();
    }
};

class SoundTest : public testing::Test {
protected:
    // The static makes this run once per process, although the fixture is constructed anew for
    // each test.
    SoundTest() { [[maybe_unused]] static bool isAdded = (AddSoundKinds(), true); }

    static std::vector<std::string> Read(std::string_view name, std::string_view text) {
        Problems problems = Content::Read(name, text);
        return {problems.Texts().begin(), problems.Texts().end()};
    }

    static SoundSource& AddSource(float length = 0.1f) {
        auto& source = Object::Create("source").Add<SoundSource>();
        source.Clip = std::make_shared<SoundClip>("clip", length);
        return source;
    }

    // The limit ends the loop for a looping clip, which would otherwise keep it going forever.
    static int FramesUntilOver(const SoundSource& source, int most) {
        int frames = 0;
        while (source.IsPlaying() && frames < most) App::RunFrame(), ++frames;
        return frames;
    }
};

TEST_F(SoundTest, LastsAsLongAsItsClip) {
    // At 60 frames a second, 0.5 seconds are 30 frames; pitch 2 halves that to 15 and pitch 0.5
    // doubles it to 60. A clip of length 0 ends after about a frame even when it loops, while the
    // looping clip of half a second is still playing at the limit of 100.
    struct {
        float Length, Pitch;
        bool Loops;
        int Frames;
    } cases[] = {
        {0.5f, 1, false, 30}, {0.5f, 2, false, 15}, {0.5f, 0.5f, false, 60}, {0, 1, false, 1}, {0, 1, true, 1}, {0.5f, 1, true, 100}};

    for (const auto& [length, pitch, loops, frames] : cases) {
        SoundSource& source = AddSource(length);
        source.Pitch = pitch;
        source.Loops = loops;
        source.Play();
        EXPECT_NEAR(FramesUntilOver(source, 100), frames, 1) << length << ", " << pitch;
    }
}

TEST_F(SoundTest, StartsOverStopsAndLeaps) {
    SoundSource& source = AddSource(1);
    source.Loops = true;
    source.Play();
    source.SetTime(0.9f);
    for (int i = 0; i < 12; ++i) App::RunFrame();
    // 12 frames are 0.2 seconds, so 0.9 runs on to 1.1 and wraps around the one-second clip to
    // 0.1.
    EXPECT_NEAR(source.Time(), 0.1f, 0.001f);
    source.Play();
    EXPECT_EQ(source.Time(), 0);
    App::RunFrame();
    source.Stop();
    EXPECT_FALSE(source.IsPlaying());
    EXPECT_EQ(source.Time(), 0);
}

TEST_F(SoundTest, PlaysOnlyWhileItIsOn) {
    SoundSource& source = AddSource();
    source.Play();
    source.SetActive(false);
    App::RunFrame();
    EXPECT_FALSE(source.IsPlaying());
    source.Play();
    EXPECT_FALSE(source.IsPlaying());
    source.PlaysWhenSwitchedOn = true;
    source.SetActive(true);
    EXPECT_TRUE(source.IsPlaying());
    source.SetEnabled(false);
    source.Play();
    EXPECT_FALSE(source.IsPlaying());
    // Two starts count: the first Play and the one caused by switching the object on. The Play
    // calls on the inactive object and on the disabled component leave no entry.
    ASSERT_EQ(StartedSounds().size(), 2);
    EXPECT_EQ(StartedSounds()[0].Clip, source.Clip);

    // No expectation follows from here on; the check is that frames still run after a source was
    // destroyed while playing.
    SoundSource& doomed = AddSource(10);
    doomed.Play();
    doomed.GetObject().Destroy();
    App::RunFrame();
    App::RunFrame();

    Object& shot = Object::Create("shot");
    // The object is off while its components are added, so that OnCreated of EndsAtOnce runs when
    // the SoundSource added after it is there to be found.
    shot.SetActive(false);
    shot.Add<EndsAtOnce>();
    shot.Add<SoundSource>().Clip = source.Clip;
    shot.SetActive(true);
    App::RunFrame();
    App::RunFrame();
}

TEST_F(SoundTest, IsDescribedInContent) {
    ASSERT_THAT(Read("a.txt", R"(
        SoundMixer {Id: cars, Values: [Attenuation]}
        SoundClip {Id: ring, Layers: [{Pitch: 500, Length: 0.4, Rise: 0.1}]}
        SoundClip {Id: melody, Loops: true, Layers: [{Notes: "C4 E4+G#4 . x", Beat: 0.5, Times: 2}]})"),
        IsEmpty());
    // Read after a.txt, because bell and horn refer to the clip and the mixer declared there.
    ASSERT_THAT(Read("b.txt", R"(
        {name: bell, SoundSource: {Clip: ring, Output: cars, Loops: true}}
        {name: horn, SoundSource: {Output: cars}})"),
        IsEmpty());
    SoundSource& bell = Clone(Content::Get<SoundSource>("bell"));
    // 0.4 of Length plus 0.1 of Rise.
    EXPECT_EQ(bell.Clip->Length, 0.5f);
    // Notes has four entries, the chord E4+G#4 counting as one. At a Beat of 0.5 they last 2
    // seconds, and Times doubles that to 4.
    EXPECT_EQ(SoundClipNamed("melody")->Length, 4);
    EXPECT_TRUE(bell.Loops);

    SoundMixer& mixer = *Content::Get<SoundSource>("horn").Output();
    EXPECT_EQ(&mixer, bell.Output());
    EXPECT_TRUE(mixer.SetValue("Attenuation", -20));
    // Distortion is not among the Values the mixer was declared with, so setting it returns false
    // and reading it gives nothing.
    EXPECT_FALSE(mixer.SetValue("Distortion", 1));
    EXPECT_EQ(mixer.Value("Attenuation"), -20);
    EXPECT_FALSE(mixer.Value("Distortion"));
    // Attenuation is in decibels: 10 to the power of -20 / 20 is 0.1.
    EXPECT_FLOAT_EQ(mixer.Gain(), 0.1f);

    EXPECT_THAT(
        Read("c.txt", "SoundClip {Id: off, Layers: [{Notes: H4}]}"), testing::ElementsAre("c.txt:1: SoundClip.Layers: H4 is no note"));
    EXPECT_THAT(Read("d.txt", "SoundClip {Id: mute, Layers: [{EndPitch: 0}]}"),
        testing::ElementsAre("d.txt:1: SoundClip.Layers: pitch, length, rise, beat and times are above 0"));
}

int Peak(std::span<const int16_t> samples) {
    int peak = 0;
    // Widened to int first, because the absolute value of -32768 does not fit into int16_t.
    for (int sample : samples) peak = std::max(peak, std::abs(sample));
    return peak;
}

TEST_F(SoundTest, LoopsHaveNoSeam) {
    SoundClipConfig config{.Loops = true, .Layers = {{.Pitch = 100, .Volume = 0.3f, .Length = 0.5f, .Rise = 0.05f}}};
    std::vector<int16_t> samples = MakeSamples(config);
    // Exactly half a second: in this loop Rise adds nothing to the length, unlike in the ring clip
    // above.
    ASSERT_EQ(samples.size(), SoundRate / 2);
    int steepest = 0;
    // The modulo also compares the last sample with the first, which is the step heard when the
    // loop starts over. Half a second at pitch 100 holds 50 whole waves, so that step should be no
    // steeper than the others.
    for (size_t i = 0; i < samples.size(); ++i) steepest = std::max(steepest, std::abs(samples[i] - samples[(i + 1) % samples.size()]));
    EXPECT_LT(steepest, 150); // of a sine of that pitch and volume
    // A volume of 0.3 peaks near 0.3 * 32767 = 9830. Finding more than 9000 within the first 500
    // samples shows that the loop does not fade in.
    EXPECT_GT(Peak(std::span(samples).first(500)), 9000);
}

// Heard through a device that hands out what it would play.
class Room {
public:
    Room() {
        // Loopback is an OpenAL extension, so its functions are looked up by name, with a null
        // device because none is open yet.
        auto open = reinterpret_cast<LPALCLOOPBACKOPENDEVICESOFT>(alcGetProcAddress(nullptr, "alcLoopbackOpenDeviceSOFT"));
        _render = reinterpret_cast<LPALCRENDERSAMPLESSOFT>(alcGetProcAddress(nullptr, "alcRenderSamplesSOFT"));
        // Pairs of key and value, ended by 0. Hear relies on this format: left and right samples
        // of 16 bits in turn, at SoundRate.
        constexpr ALCint attributes[] = {
            ALC_FREQUENCY, SoundRate, ALC_FORMAT_CHANNELS_SOFT, ALC_STEREO_SOFT, ALC_FORMAT_TYPE_SOFT, ALC_SHORT_SOFT, 0};
        _device = open(nullptr);
        _speakers.emplace(_device, attributes);
        App::RunFrame(); // the clips are made
    }

    struct Loudness {
        int Left, Right;
    };

    // Renders a sixtieth of a second after each of six frames and returns the peaks of the last
    // three. Each call therefore also moves the game on by six frames.
    Loudness Hear() { // some frames long
        std::vector<int16_t> both, left, right;
        for (int frame = 0; frame < 6; ++frame) {
            App::RunFrame();
            // Two values per moment; the render call below counts moments, hence no factor of 2
            // there.
            both.resize(SoundRate / 60 * 2);
            _render(_device, both.data(), SoundRate / 60);
            if (frame < 3) continue; // what was before has faded
            for (size_t i = 0; i < both.size(); i += 2) left.push_back(both[i]), right.push_back(both[i + 1]);
        }
        return {Peak(left), Peak(right)};
    }

private:
    ALCdevice* _device;
    LPALCRENDERSAMPLESSOFT _render;
    std::optional<Speakers> _speakers;
};

TEST_F(SoundTest, IsHeardFromItsPlace) {
    ASSERT_THAT(Read("a.txt", R"(
        SoundMixer {Id: cars, Values: [Attenuation]}
        SoundClip {Id: tone, Loops: true, Layers: [{Length: 1, Rise: 0.01}]}
        SoundClip {Id: shot, Layers: [{Volume: 0.2, Length: 1, Rise: 0.01}]})"),
        IsEmpty());
    ASSERT_THAT(Read("b.txt", R"(
        {name: shot, SoundSource: {Clip: shot}}
        {name: tone, SoundSource: {Clip: tone, Loops: true, Output: cars}})"),
        IsEmpty());
    Room room;
    // This is ten units to the right of where the ear will be.
    SoundSource& source = Clone(Content::Get<SoundSource>("tone"), Pose{{110, 0, 0}, {}});
    source.Play();
    EXPECT_LE(room.Hear().Left, 1); // there is no listener

    Object& ear = Object::Create("ear", {{100, 0, 0}, {}});
    ear.Add<SoundListener>();
    auto [left, right] = room.Hear();
    EXPECT_GT(right, 2 * left);
    EXPECT_GT(right, 1000);
    // From here on the source is to the left of the ear, which is why the later checks look at
    // Left.
    ear.SetRotation(FromEuler({0, 180, 0}));
    EXPECT_GT(room.Hear().Left, 2 * left);

    // -80 decibels is a factor of 0.0001.
    source.Output()->SetValue("Attenuation", -80);
    EXPECT_LT(room.Hear().Left, 20);
    source.Output()->SetValue("Attenuation", 0);
    // With Positional at 0 the place no longer counts, so the source is heard even with the
    // listener switched off.
    source.Positional = 0;
    ear.SetActive(false);
    EXPECT_GT(room.Hear().Left, 5000);
    Speakers::IsMuted = true;
    EXPECT_LE(room.Hear().Left, 1);
    // The flag is static and would silence whatever plays after this.
    Speakers::IsMuted = false;

    App::Pause(true);
    EXPECT_LE(room.Hear().Left, 1);
    App::Pause(false);
    EXPECT_GT(room.Hear().Left, 5000);

    // A loop of the world falls silent with the game's time, music does not.
    Clock::SetScale(0);
    // Three calls are 18 frames, time for the sound to die away before it is measured.
    for (int i = 0; i < 3; ++i) room.Hear();
    EXPECT_LE(room.Hear().Left, 1);
    source.StopsWithTime = false;
    EXPECT_GT(room.Hear().Left, 5000);
    source.StopsWithTime = true;
    Clock::SetScale(1);
    source.Play(); // from the beginning, because a clip that is stopped near its end rings out
    for (int i = 0; i < 3; ++i) room.Hear();
    EXPECT_GT(room.Hear().Left, 5000);

    // The nearest take the voices, and give them back.
    ear.SetActive(true);
    std::vector<SoundSource*> crowd;
    for (int i = 0; i < 50; ++i) {
        crowd.push_back(&Clone(source, Pose{ear.Position(), {}}));
        // Volume 0 makes the copies inaudible, but they stand at the ear, nearer than the source
        // ten units off, and so still take the voices it needs.
        crowd.back()->Volume = 0;
        crowd.back()->Play();
    }
    source.Positional = 1;
    EXPECT_LE(room.Hear().Left, 1);
    for (SoundSource* one : crowd) one->Stop();
    EXPECT_GT(room.Hear().Left, 1000);
    source.Stop();
    EXPECT_LE(room.Hear().Left, 1);

    // One clip that begins several times at once is as loud as one: the loudest.
    auto shoot = [&](float x) { Clone(Content::Get<SoundSource>("shot"), Pose{ear.Position() + Vector3(x, 0, 0), {}}).Play(); };
    // The far shot comes first, so keeping the first to begin instead of the loudest would give a
    // quiet result here.
    shoot(70);
    shoot(0.1f);
    int once = room.Hear().Left;
    EXPECT_GT(once, 1000);
    for (int i = 0; i < 70; ++i) room.Hear(); // until it is over
    for (int i = 0; i < 5; ++i) shoot(0.1f);
    // Five shots that added up would reach five times the peak; the tolerance is 5 percent of one.
    EXPECT_NEAR(room.Hear().Left, once, once / 20);
}

} // namespace
