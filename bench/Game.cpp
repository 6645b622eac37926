#include "City.h"
#include "Timing.h"
#include "Yard.h"
#include "hud/input/StickFinger.h"
#include "platform/base/Memory.h"
#include "platform/physics/Collider.h"
#include "playtest/words/PlayerWords.h"

#include <benchmark/benchmark.h>

namespace Vantor {

// The goal is less than a second, also with a late save.
static void StartOfTheGame(benchmark::State& state, const char* save) {
    for (auto _ : state) {
        City city(save);
        state.counters["frames"] = static_cast<double>(Clock::Frame());
    }
}

// A frame without drawing while the player stands at home.
static void FrameOfTheCity(benchmark::State& state) {
    City city;
    for (int i = 0; i < 600; ++i) App::RunFrame();
    ptrdiff_t before = MemoryTaken();
    for (auto _ : state) App::RunFrame();
    state.counters["growth"] = benchmark::Counter(static_cast<double>(MemoryTaken() - before), benchmark::Counter::kAvgIterations);
}

// The city's colliders and one running body, in the physics library alone.
class LibraryCity : LibraryWorld {
public:
    LibraryCity() {
        std::vector<Collider*> colliders;
        Scenes::FindAll(colliders, Inactive::Skip);
        for (const Collider* collider : colliders) {
            Box box = collider->WorldBounds();
            if (collider->AttachedBody() || collider->IsTrigger()) continue;
            Add(box.Center, 0, Keep(new btBoxShape({box.HalfSize.x, box.HalfSize.y, box.HalfSize.z})));
        }
    }

    void Frame(float angle) {
        Drive(_runner, {5.5f * std::cos(angle), 0, 5.5f * std::sin(angle)});
        _world.stepSimulation(1 / 60.0f, 1, 0.02f);
    }

private:
    btRigidBody& _runner = AddPerson({-98, 1, 0});
};

static void FrameOfARunner(benchmark::State& state) {
    City city;
    LibraryCity library;
    PutPlayer({-98, 0});
    StickFinger finger;
    float angle = 0;
    auto run = [&] {
        angle += 0.02f; // in circles
        finger.Hold({std::cos(angle), std::sin(angle)});
        App::RunFrame();
    };
    Compare(state, run, [&] { library.Frame(angle); });
    finger.Hold({});
}

// From one end of the city to the other: all its parts go off and on. What counts is the longest frame.
static void SwitchOfParts(benchmark::State& state) {
    City city;
    double longest = 0;
    for (auto _ : state) {
        for (Vector2 place : {Vector2(98, 48), {-104, 24}, {60, -98}, {-98, 0}}) {
            PutPlayer(place);
            for (int i = 0; i < 300; ++i) {
                double start = ProcessorSeconds();
                App::RunFrame();
                longest = std::max(longest, ProcessorSeconds() - start);
            }
        }
    }
    state.counters["longest_ms"] = longest * 1000;
}

BENCHMARK_CAPTURE(StartOfTheGame, early, "walker")->Unit(benchmark::kMillisecond)->UseRealTime();
BENCHMARK_CAPTURE(StartOfTheGame, late, "late")->Unit(benchmark::kMillisecond)->UseRealTime();
BENCHMARK(FrameOfTheCity)->Unit(benchmark::kMicrosecond);
BENCHMARK(FrameOfARunner)->Unit(benchmark::kMicrosecond);
BENCHMARK(SwitchOfParts)->Unit(benchmark::kMillisecond);

} // namespace Vantor
