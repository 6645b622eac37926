#include "platform/base/Memory.h"
#include "platform/frame/Frame.h"
#include "platform/time/TimeWork.h"
#include "platform/tweens/Tween.h"
#include "platform/tweens/TweenList.h"

#include <benchmark/benchmark.h>

// What routines and tweens cost in a frame of the small city, and by how much the memory grows meanwhile: not at all.

namespace Vantor::Platform {

namespace {

struct Crowd : Owner {
    float Value() const { return _value; }

    void SetValue(float value) { _value = value; }

    float _value = 0;
};

Routine Sleep(float seconds) { co_await Seconds(seconds); }

Routine Step() {
    while (true) co_await NextFrame();
}

Routine Inner() { co_await NextFrame(); }

Routine StepDeeply() {
    while (true) co_await Inner();
}

Routine Ask() {
    co_await Until([] { return false; });
}

void RunTime() {
    TimeWork::BeginFrame();
    while (TimeWork::TakeStep()) TimeWork::RunStepRoutines();
    tweens.Run();
    TimeWork::RunRoutines();
    TimeWork::RunTasks();
    TimeWork::RunEndOfFrameRoutines();
    TimeWork::FreeStopped();
}

struct Load {
    int Sleepers = 0, Steppers = 0, Nested = 0, Askers = 0, Tweens = 0;
};

void Frame(benchmark::State& state, Load load) {
    Clock::UseFixedDelta(1e-4f); // so that none of the sleepers wakes up
    Crowd crowd;
    for (int i = 0; i < load.Sleepers; ++i) crowd.StartRoutine(Sleep(10'000 + static_cast<float>(i)));
    for (int i = 0; i < load.Steppers; ++i) crowd.StartRoutine(Step());
    for (int i = 0; i < load.Nested; ++i) crowd.StartRoutine(StepDeeply());
    for (int i = 0; i < load.Askers; ++i) crowd.StartRoutine(Ask());
    for (int i = 0; i < load.Tweens; ++i) To(crowd, &Crowd::Value, &Crowd::SetValue, 1, 1e6f).With(static_cast<Ease>(i % 31));
    for (int i = 0; i < 10; ++i) RunTime();

    ptrdiff_t before = MemoryTaken();
    for (auto _ : state) RunTime();
    state.counters["growth"] = static_cast<double>(MemoryTaken() - before);
}

void WakeUps(benchmark::State& state) { // 2,000 of them in one frame
    Clock::UseFixedDelta();
    Crowd crowd;
    for (int i = 0; i < 2000; ++i) {
        crowd.StartRoutine([]() -> Routine {
            while (true) co_await Frames(2);
        });
    }
    for (auto _ : state) RunTime();
    state.SetItemsProcessed(state.iterations() * 1000);
}

void StartAndEnd(benchmark::State& state) {
    Crowd crowd;
    for (auto _ : state) benchmark::DoNotOptimize(crowd.StartRoutine([]() -> Routine { co_return; }));
}

void StartAndKillTween(benchmark::State& state) {
    Crowd crowd;
    for (auto _ : state) {
        for (int i = 0; i < 100; ++i) To(crowd, &Crowd::Value, &Crowd::SetValue, 1, 1).Kill();
        tweens.Run();
    }
    state.SetItemsProcessed(state.iterations() * 100);
}

BENCHMARK_CAPTURE(Frame, Empty, Load{});
BENCHMARK_CAPTURE(Frame, Sleeping2000, Load{.Sleepers = 2000});
BENCHMARK_CAPTURE(Frame, Sleeping20000, Load{.Sleepers = 20'000});
BENCHMARK_CAPTURE(Frame, Running300, Load{.Steppers = 300});
BENCHMARK_CAPTURE(Frame, RunningNested300, Load{.Nested = 300});
BENCHMARK_CAPTURE(Frame, Asking300, Load{.Askers = 300});
BENCHMARK_CAPTURE(Frame, Tweens200, Load{.Tweens = 200});
BENCHMARK_CAPTURE(Frame, SmallCity, Load{.Sleepers = 2000, .Steppers = 200, .Nested = 50, .Askers = 50, .Tweens = 200});
BENCHMARK(WakeUps);
BENCHMARK(StartAndEnd);
BENCHMARK(StartAndKillTween);

} // namespace

} // namespace Vantor::Platform
