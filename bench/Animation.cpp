/*
 * Times the animators' advance alone: the people are moved by hand and no whole frame of the game
 * runs. The growth counter starts after ten frames, so what the animators set up at first is not
 * counted.
 */
#include "platform/animation/Animator.h"
#include "platform/base/Memory.h"
#include "platform/content/Content.h"
#include "platform/time/Clock.h"
#include "playtest/Kinds.h"

#include <benchmark/benchmark.h>

#include <vector>

using namespace Vantor::Platform;

// People who do what most people of a frame do: they walk, and some have a gun in their hands.
static void Walkers(benchmark::State& state) {
    // A static, since the library may call this function several times and the content is to be
    // loaded once.
    [[maybe_unused]] static bool isReady = (Vantor::AddAllKinds(), Content::Load("content"), true);
    std::vector<Object*> people;
    for (int i = 0; i < state.range(0); ++i) {
        people.push_back(&Clone(Content::Get<Object>("human"), Pose{{float(i), 0, 0}, {}}));
        auto& animator = people.back()->Get<Animator>();
        // With 40 people these are numbers 0, 4, 8 and so on to 36: ten of them.
        if (i % 4 == 0) animator.SetLayerWeight(animator.LayerIndex("Shooting 1H"), 1);
    }
    float speed = 1;
    auto frame = [&] {
        for (Object* person : people) person->SetPosition(person->Position() + Vector3(0, 0, speed / 60));
        // About 500 frames from 1 to 6, then from the start again.
        speed = speed < 6 ? speed + 0.01f : 1;
        Animator::AdvanceAll(AnimationClock::Frame, 1 / 60.0f);
    };
    for (int i = 0; i < 10; ++i) frame();
    ptrdiff_t before = MemoryTaken();
    for (auto _ : state) frame();
    state.counters["growth"] = benchmark::Counter(double(MemoryTaken() - before), benchmark::Counter::kAvgIterations);
    for (Object* person : people) person->DestroyNow();
}

BENCHMARK(Walkers)->Arg(40)->Unit(benchmark::kMicrosecond);
