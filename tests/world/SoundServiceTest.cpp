/*
 * Drives the sound service with the real content and looks at the sources below its object.
 * Playing finds them by clip and Run lets the clock go on frame by frame, which is how the tests
 * see pooled sources return, loops last and music fade. The mixer test turns volumes into
 * decibels. The last test boots the game on the Stage fixture instead and counts the sounds that
 * were started.
 */
#include "world/sound/SoundService.h"
#include "platform/device/Input.h"
#include "platform/sound/Speakers.h"
#include "player/hub/PlayerService.h"
#include "world/sound/AudioMixerService.h"

#include "support/Stage.h"

namespace Vantor {

namespace {

class SoundServiceTest : public testing::Test {
protected:
    void SetUp() override {
        // The static makes this happen once for the fixture, however many of its tests run in one
        // process.
        static const bool isSetUp = (AddAllKinds(), true);
        (void)isSetUp;
        ASSERT_THAT(Content::Load("content").Texts(), testing::IsEmpty());
        _sounds = Object::Create("sounds").Add<SoundService>();
        _sounds->OnAwake();
        _config = &Content::Only<SoundConfig>();
    }

    static void Run(float seconds) {
        // The margin of 0.1 ms keeps rounding in the summed frame times from costing one frame
        // more.
        for (double end = Clock::Time() + seconds - 1e-4; Clock::Time() < end;) App::RunFrame();
    }

    // Inactive sources are searched too, and those that are silent or hold another clip are then
    // dropped, so a source waiting in the pool does not count.
    std::vector<SoundSource*> Playing(const SoundData& sound) const {
        std::vector<SoundSource*> sources;
        _sounds->GetObject().FindAllDown(sources, Inactive::Include);
        std::erase_if(sources, [&](const SoundSource* source) { return !source->IsPlaying() || source->Clip != sound.Clip; });
        return sources;
    }

    Ref<SoundService> _sounds;
    const SoundConfig* _config = nullptr;
};

TEST_F(SoundServiceTest, SoundsComeFromTheirPlaceAndSharePooledSources) {
    _sounds->PlayExplode({3, 0, 4});
    _sounds->PlayButtonPress();
    ASSERT_EQ(Playing(_config->Explode).size(), 1u);
    EXPECT_EQ(Playing(_config->Explode)[0]->GetObject().Position(), Vector3(3, 0, 4));
    EXPECT_EQ(Playing(_config->Explode)[0]->Positional, 1);
    EXPECT_EQ(Playing(_config->Screen.ButtonPress)[0]->Positional, 0);
    size_t count = _sounds->GetObject().Children().size();
    Run(10);
    EXPECT_TRUE(Playing(_config->Explode).empty());
    // Both hits start in the same frame and need two free sources. The child count stays the same
    // only if those of the explosion and the button are used again.
    for (int i = 0; i < 2; ++i) _sounds->PlayEnemyHit({});
    EXPECT_EQ(_sounds->GetObject().Children().size(), count);

    // Passes if nothing is thrown: None is a valid request for no sound, while an unknown name
    // below is an error.
    _sounds->PlayFarmSound({}, FarmSound::None, 1);
    EXPECT_THROW(_sounds->PlayBreakProps({}, "nothing"), KeyNotFound);
}

// A lost loop would play forever. A stale reference to one would stop another sound.
TEST_F(SoundServiceTest, ALoopIsHeardOnceAndEnds) {
    _sounds->StopHackingLoop();
    _sounds->PlayHackingLoop({1, 0, 0});
    // A second start must replace or keep the first loop, not add another beside it.
    _sounds->PlayHackingLoop({2, 0, 0});
    ASSERT_EQ(Playing(_config->HackingCarLoop).size(), 1u);
    Run(30);
    ASSERT_EQ(Playing(_config->HackingCarLoop).size(), 1u);
    _sounds->StopHackingLoop();
    EXPECT_TRUE(Playing(_config->HackingCarLoop).empty());
    Run(0.1f);
    // The spray may be given the very source that the hacking loop has just left. The second
    // StopHackingLoop must not silence it through an old reference.
    _sounds->PlaySprayingLoop({});
    _sounds->StopHackingLoop();
    EXPECT_EQ(Playing(_config->SprayingLoop).size(), 1u);
    _sounds->PlayTextTyping(false);
    // The flag chooses the clip, and the two kinds of typing share one loop: starting the title's
    // ends the dialog's.
    _sounds->PlayTextTyping(true);
    EXPECT_TRUE(Playing(_config->Screen.DialogTextTyping).empty());
    EXPECT_EQ(Playing(_config->Screen.CityTitleTyping).size(), 1u);
}

TEST_F(SoundServiceTest, MusicComesAndGoesSoftly) {
    // The volume as a share of the configured one: 1 is full, and 0 also stands for music without
    // a playing source.
    auto volumeOf = [&](const SoundData& music) {
        auto playing = Playing(music);
        return playing.empty() ? 0 : playing[0]->Volume / music.Volume;
    };
    const MusicSounds& music = _config->Music;
    EXPECT_EQ(volumeOf(music.Ambient), 1);
    EXPECT_EQ(volumeOf(music.MainTheme), 0);
    _sounds->ResumeMainTheme();
    EXPECT_EQ(volumeOf(music.MainTheme), 1) << "the first time at once";
    Undo fight = _sounds->PauseMainTheme();
    _sounds->ResumeCombatTheme();
    Run(2.1f);
    EXPECT_EQ(volumeOf(music.MainTheme), 0);
    float half = volumeOf(music.CombatTheme);
    // The bounds are loose on purpose: they show that the combat theme is still rising after 2.1
    // seconds, when the main theme is already silent.
    EXPECT_GT(half, 0.2f);
    EXPECT_LT(half, 0.9f);
    _sounds->PauseCombatTheme();
    Run(0.1f);
    _sounds->ResumeCombatTheme(); // and not stopped by the fade before
    Run(7);
    EXPECT_EQ(volumeOf(music.CombatTheme), 1);

    _sounds->SetMuted(true);
    EXPECT_TRUE(Speakers::IsMuted);
    _sounds->SetMuted(false);
    EXPECT_FALSE(Speakers::IsMuted);

    // Pauses add up. Undoing this one leaves the pause of the fight in force, so the theme stays
    // silent until that is undone too.
    Undo film = _sounds->PauseMainTheme();
    film.Now();
    Run(5);
    EXPECT_TRUE(Playing(music.MainTheme).empty()) << "the fight goes on";
    fight.Now();
    film = _sounds->PauseMainTheme(); // in the frame of its return
    EXPECT_TRUE(Playing(music.MainTheme).empty());
}

TEST_F(SoundServiceTest, CarsAreAsLoudAsBeforeWhenALevelEnds) {
    AudioMixerService mixers;
    mixers.OnAwake();
    SoundMixer& transport = *_config->TransportMixer;
    float before = *transport.Value("TransportAttenuation");
    // The decibels are 20 * log10(volume), so 0.1 gives -20. Zero and negative volumes end at the
    // floor of -80, and volumes above 1 are held at 0.
    for (auto [volume, decibels] : {std::pair(1.0f, 0.0f), {0.1f, -20}, {0, -80}, {-1, -80}, {4, 0}}) {
        mixers.SetTransportVolume(volume);
        EXPECT_NEAR(*transport.Value("TransportAttenuation"), decibels, 1e-3f) << volume;
    }
    mixers.Destroy();
    EXPECT_EQ(transport.Value("TransportAttenuation"), before);
}

class CitySoundTest : public Stage {};

TEST_F(CitySoundTest, TheCityHumsMusicPlaysAndStepsFollowTheRunner) {
    Scenes::Load({.Path = "Boot.txt", .EndsOthers = true});
    ASSERT_TRUE(RunUntil([] { return Services::HasAny(ServiceLifetime::Gameplay) && Services::Get<PlayerService>().HasPlayer(); }));
    // Counts by the beginning of the clip's name, so that one prefix such as step_ covers a whole
    // group of clips.
    auto count = [](std::string_view clip) {
        return std::ranges::count_if(StartedSounds(), [&](const StartedSound& sound) { return sound.Clip->Name.starts_with(clip); });
    };
    RunUntil([&] { return count("main_theme") > 0; });
    Run(3);
    EXPECT_GT(count("city"), 0);
    // Steps heard before the key goes down are subtracted, so only those of the run count.
    auto before = count("step_");
    Input::Put(Key::W, true);
    Run(3);
    Input::Put(Key::W, false);
    EXPECT_GT(count("step_"), before + 4);
}

} // namespace

} // namespace Vantor
