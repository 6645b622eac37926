#include "../tests/Allocations.h"
#include "City.h"

#include <benchmark/benchmark.h>

namespace Vantor {

static void StartOfTheGame(benchmark::State& state) {
    for (auto _ : state) {
        City city;
        state.counters["frames"] = static_cast<double>(Clock::Frame());
    }
}

// Somebody stands at home: everything but the drawing.
static void FrameOfTheCity(benchmark::State& state) {
    City city;
    for (int i = 0; i < 600; ++i) App::RunFrame();
    size_t before = allocations;
    for (auto _ : state) App::RunFrame();
    state.counters["allocations"] = benchmark::Counter(static_cast<double>(allocations - before), benchmark::Counter::kAvgIterations);
}

BENCHMARK(StartOfTheGame)->Unit(benchmark::kMillisecond);
BENCHMARK(FrameOfTheCity)->Unit(benchmark::kMicrosecond);

} // namespace Vantor
