/*
 * Moves particle effects on in fixed frames of 0.1 s and checks when they count as playing,
 * stopped or alive. The fixture's effect lasts 1 s and its particles live 0.5 s, so unless it
 * loops it stops at 1 s and its last particles are gone by about 1.5 s. The tests run frames
 * between their calls, because the effects move on only there.
 */
#include "platform/view/ParticleEffect.h"

#include "platform/frame/Frame.h"
#include "platform/time/Clock.h"
#include "platform/view/Kinds.h"

#include <gtest/gtest.h>

using namespace Vantor::Platform;

namespace {

using State = ParticleEffect::State;

class ParticleEffectTest : public testing::Test {
protected:
    ParticleEffectTest() {
        [[maybe_unused]] static bool isKnown = (AddViewKinds(), true);
        Clock::UseFixedDelta(0.1f);
        _effect.Duration = 1;
        _effect.Lifetime = 0.5f;
        Run(0.1f);
    }

    // The added half rounds to the nearest frame, so 0.3 gives 3 frames even if the product falls
    // just short of 3; 0 runs none.
    static void Run(float seconds) {
        for (int i = 0; i < int(seconds * 10 + 0.5f); ++i) App::RunFrame();
    }

    ParticleEffect& _effect = Object::Create("effect").Add<ParticleEffect>();
};

TEST_F(ParticleEffectTest, EndsAndDiesOut) {
    struct Case {
        const char* Name;
        void (*After)(ParticleEffect& effect); // 0.4 s
        float Seconds; // then
        State Expected;
        bool IsAlive;
    };

    // Seconds come on top of the 0.4 s before After: "single, over" ends at 1.2 s, past the
    // duration but before the last particles die.
    const Case cases[] = {
        {"single, running", [](auto&) {}, 0.4f, State::Playing, true},
        {"single, over", [](auto&) {}, 0.8f, State::Stopped, true},
        {"single, died out", [](auto&) {}, 1.3f, State::Stopped, false},
        {"looping", [](auto& effect) { effect.Loops = true; }, 5, State::Playing, true},
        {"stopped", [](auto& effect) { effect.Stop(); }, 0.3f, State::Stopped, true},
        {"stopped, died out", [](auto& effect) { effect.Stop(); }, 0.7f, State::Stopped, false},
        {"cleared", [](auto& effect) { effect.Stop(true, true); }, 0, State::Stopped, false},
        {"off", [](auto& effect) { effect.SetActive(false); }, 0, State::Stopped, false},
        {"off and on", [](auto& effect) { effect.SetActive(false), effect.SetActive(true); }, 0, State::Stopped, false},
        {"off and on, plays by itself",
            [](auto& effect) { effect.PlaysWhenSwitchedOn = true, effect.SetActive(false), effect.SetActive(true); }, 0.9f, State::Playing,
            true},
    };
    for (const Case& now : cases) {
        SCOPED_TRACE(now.Name);
        // Each case changes a copy, so that settings such as Loops don't reach the next case.
        auto& effect = Clone(_effect);
        effect.Play();
        Run(0.4f);
        now.After(effect);
        Run(now.Seconds);
        EXPECT_EQ(effect.GetState(), now.Expected);
        EXPECT_EQ(effect.IsAlive(), now.IsAlive);
    }
}

TEST_F(ParticleEffectTest, StartsOverOnlyAfterItsEnd) {
    _effect.Play();
    Run(0.8f);
    _effect.Play(); // changes nothing while it runs
    // Now 1.1 s have passed since the first Play; had the second one started it over, it would be
    // at 0.3 s and still playing.
    Run(0.3f);
    EXPECT_EQ(_effect.GetState(), State::Stopped);
    _effect.Play();
    Run(0.8f);
    EXPECT_EQ(_effect.GetState(), State::Playing);
}

TEST_F(ParticleEffectTest, StandsStillWithTheGameUnlessTold) {
    auto& onPanel = Object::Create("spark").Add<ParticleEffect>();
    onPanel.RunsOn = TimeKind::Real;
    _effect.Play();
    onPanel.Play();
    Clock::SetScale(0);
    Run(3);
    EXPECT_EQ(_effect.GetState(), State::Playing);
    EXPECT_FALSE(onPanel.IsAlive());
}

TEST_F(ParticleEffectTest, SpeaksForThoseBelow) {
    auto& below = Object::Create("smoke", &_effect.GetObject()).Add<ParticleEffect>();
    below.Duration = 3;
    _effect.Play();
    // After 2 s its own particles are gone, but the effect below, started by the same Play, lasts
    // 3 s.
    Run(2);
    EXPECT_TRUE(_effect.IsAlive());
    EXPECT_FALSE(_effect.IsAlive(false));
    _effect.Stop(true, true);
    EXPECT_FALSE(_effect.IsAlive());
}

} // namespace
