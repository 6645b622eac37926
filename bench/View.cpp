#include "../tests/platform/view/Corner.h"

#include "platform/device/Window.h"
#include "platform/view/drawing/Screen.h"
#include "platform/view/drawing/World.h"

#include <benchmark/benchmark.h>

using namespace Vantor::Platform;

// The street corner on whatever draws here, beside a picture of the same size that is only filled: the ratio does not depend on the
// machine.

static void Fill(benchmark::State& state) {
    Window::Use(NoWindow(960, 540));
    Environment::Quality = int(state.range(0));
    DrawScreen(); // there is nothing but the screen
    glFinish();
    for (auto _ : state) {
        DrawScreen();
        glFinish();
    }
}

static void DrawCorner(benchmark::State& state) {
    Window::Use(NoWindow(960, 540));
    static Corner corner;
    Environment::Quality = int(state.range(0));
    DrawScreen();
    glFinish();
    for (auto _ : state) {
        DrawScreen();
        glFinish();
    }
    state.counters["calls"] = LastCounts().Calls;
    state.counters["things"] = LastCounts().Things;
    state.counters["casters"] = LastCounts().Casters;
}

BENCHMARK(Fill)->Arg(2)->Arg(0)->Unit(benchmark::kMillisecond)->UseRealTime();
BENCHMARK(DrawCorner)->Arg(2)->Arg(1)->Arg(0)->Unit(benchmark::kMillisecond)->UseRealTime();
