/*
 * Drives the city's clock and checks the events it raises, the things that follow it, and two
 * calculations for sky and sun that need no city. The fixture boots the city and then subscribes
 * to both events, adding a D or an N to one string, so the order of events can be compared as
 * text. Setting an hour always counts as moving forwards, through midnight if need be.
 */
#include "world/day_night/DayNightCycleProvider.h"
#include "world/day_night/DayNightItem.h"
#include "world/rendering/LightingService.h"

#include "support/Stage.h"

namespace Vantor {

namespace {

// The real city's clock: it begins at 9, the day at 6, the night at 20, and a day takes 1200 s.
class DayNightTest : public Stage {
protected:
    void SetUp() override {
        Stage::SetUp();
        Scenes::Load({.Path = "Boot.txt", .EndsOthers = true});
        ASSERT_TRUE(RunUntil([] { return Services::HasAny(ServiceLifetime::Gameplay); }));
        _provider = &Services::Get<IDayNightCycleProvider>();
        _provider->DayStarted.Subscribe(_listener, [this] { _heard += 'D'; });
        _provider->NightStarted.Subscribe(_listener, [this] { _heard += 'N'; });
    }

    // Clears the record first, so the result holds only what this one jump raised, not what
    // earlier jumps left behind.
    std::string At(float hour) { // the events raised on the way to that hour
        _heard.clear();
        _provider->SetTimeOfDay(hour);
        EXPECT_NEAR(_provider->GetCurrentTimeOfDay(), hour, 1e-4f);
        return _heard;
    }

    // Borrowed from the services, which own it.
    IDayNightCycleProvider* _provider = nullptr;
    std::string _heard;
    Owner _listener;
};

TEST_F(DayNightTest, NoEveningIsMissed) {
    EXPECT_TRUE(_provider->IsDaytimeNow());

    struct Case {
        float Hour;
        const char* Heard;
        bool IsDay;
    };

    // Each case starts from the hour of the one before, so their order matters. From 20.1 to 5 no
    // border is crossed; from 12 to 11 the clock passes 20 and then 6, hence "ND"; from 11 to 11
    // it does not go round at all.
    for (const auto& [hour, heard, isDay] : {Case{19.9f, "", true}, {20, "N", false}, {20.1f, "", false}, {5, "", false}, {6, "D", true},
             {1, "N", false}, {12, "D", true}, {11, "ND", true}, {11, "", true}}) {
        EXPECT_EQ(At(hour), heard) << hour;
        EXPECT_EQ(_provider->IsDaytimeNow(), isDay) << hour;
    }
    // A running clock would gain 2 * 24 / 1200 = 0.04 hours here, far more than the tolerance, so
    // setting the hour has stopped it.
    Run(2);
    EXPECT_NEAR(_provider->GetCurrentTimeOfDay(), 11, 1e-4f) << "it stands still";
}

TEST_F(DayNightTest, AQuestSendsTheClockAhead) {
    At(12);
    // Moves to 22 within one second and then lets the clock run. Night is announced at once, while
    // it is still 12, and again when 20 is really passed, so listeners must bear hearing it twice.
    _provider->ScheduleTimeOfDay(22, 1, true);
    EXPECT_EQ(_heard, "N") << "lamps are needed at once";
    Run(0.5f);
    EXPECT_NEAR(_provider->GetCurrentTimeOfDay(), 17, 1);
    Run(0.6f);
    EXPECT_EQ(_heard, "NN");
    // 50 s are one hour at 1200 s a day, from 22 to 23.
    Run(50);
    EXPECT_NEAR(_provider->GetCurrentTimeOfDay(), 23, 0.1f) << "and it goes on";
    // With no duration it jumps at once, and with false it stays there.
    _provider->ScheduleTimeOfDay(3, 0, false);
    Run(0.1f);
    EXPECT_NEAR(_provider->GetCurrentTimeOfDay(), 3, 1e-4f);
}

TEST_F(DayNightTest, ThingsOfTheNightComeAndGo) {
    ASSERT_THAT(Content::Read("templates/lamp.txt",
                    "{name: lamp, DayNightItem: {enableAtDay: off, enableAtNight: on}, children: [{name: off}, {name: on}]}")
                    .Texts(),
        testing::IsEmpty());
    auto& lamp = Clone(Content::Get<DayNightItem>("lamp"));
    Object &off = *lamp.GetObject().FindChild("off"), &on = *lamp.GetObject().FindChild("on");
    lamp.Init(Services::Get<DayNightCycle>());
    // Also checks that exactly one of the two children is active, whatever the hour.
    auto isLit = [&] {
        EXPECT_NE(on.IsActiveSelf(), off.IsActiveSelf());
        return on.IsActiveSelf();
    };
    EXPECT_FALSE(isLit());
    float byDay = Light::Sun()->Intensity;
    At(23);
    EXPECT_TRUE(isLit());
    EXPECT_LT(Light::Sun()->Intensity, byDay);
    // The way through 7 matters: it ends the night, so that 21 brings a new nightfall, which the
    // lamp must now ignore.
    lamp.DisableNight();
    At(7);
    At(21);
    EXPECT_FALSE(isLit());
}

TEST(SkyCombinationTest, ABlendMayLeadPastMidnight) {
    // The blend takes four hours, from 22 to 2. At 0 two of them are over, so t is 0.5; after 2 it
    // stays at 1.
    SkyCombination night{.LerpStartTime = 22, .LerpEndTime = 2, .FullEndTime = 24}, before;
    for (auto [hour, t] : {std::pair(22.0f, 0.0f), {0, 0.5f}, {1, 0.75f}, {2, 1}, {3, 1}})
        EXPECT_NEAR(night.EvaluateLerpT(hour, before), t, 1e-4f) << hour;
}

TEST(LightingTest, TheSunNeverShinesFromBelow) {
    auto near = [](Vector3 a, Vector3 b) { return Distance(a, b) < 1e-3f; };
    // A negative height is cut to 0 and the rest brought back to length 1, so 0.866 becomes 1.
    // Straight down would leave nothing to scale, and comes back unchanged.
    EXPECT_TRUE(near(LightingService::CalculateSunDirection({0, -0.5f, 0.866f}), {0, 0, 1}));
    EXPECT_TRUE(near(LightingService::CalculateSunDirection({0, 0.5f, 0.866f}), {0, 0.5f, 0.866f}));
    EXPECT_TRUE(near(LightingService::CalculateSunDirection({0, -1, 0}), {0, -1, 0}));
}

} // namespace

} // namespace Vantor
