/*
 * Times three kinds of work at one spot in the park: a whole frame, the farm service's update
 * alone, and one search for targets. All three go through the same preparation, so their results
 * can be set side by side.
 */
#include "City.h"
#include "construction/farming/FarmService.h"
#include "platform/base/Memory.h"
#include "player/hub/PlayerService.h"
#include "units/model/FarmUnitView.h"

#include <benchmark/benchmark.h>

namespace Vantor {

// The 600 frames come before the first reading of the memory, so growth does not count what the
// city takes while it settles.
template <class F> static void MeasureInThePark(benchmark::State& state, F work) {
    City city;
    Services::Get<PlayerService>().Teleport({-46, 0, -42.6f}, AngleAxis(180, WorldUp)); // before a steel case that the bat cannot break
    for (int i = 0; i < 600; ++i) App::RunFrame();
    ptrdiff_t before = MemoryTaken();
    for (auto _ : state) work();
    state.counters["growth"] = benchmark::Counter(static_cast<double>(MemoryTaken() - before), benchmark::Counter::kAvgIterations);
}

// The yardstick for the two below.
static void FrameAmongNodes(benchmark::State& state) { MeasureInThePark(state, App::RunFrame); }

static void CullingOfNodes(benchmark::State& state) {
    // No frame runs between these updates, so each finds the player at the same place.
    MeasureInThePark(state, [] { Services::Get<FarmService>().OnUpdate(); });
}

static void SearchOfTheBat(benchmark::State& state) {
    std::vector<Ref<FarmUnitView>> targets;
    MeasureInThePark(state, [&] { Services::Get<FarmService>().FindTargets(targets, {{-46, 0.3f, -42.6f}, {0, -1}, 2.2f, -60, 60}); });
    // The city is gone by now, so only the length of the list is read, not the views in it.
    state.counters["targets"] = static_cast<double>(targets.size());
}

BENCHMARK(FrameAmongNodes)->Unit(benchmark::kMicrosecond);
BENCHMARK(CullingOfNodes)->Unit(benchmark::kMicrosecond);
BENCHMARK(SearchOfTheBat)->Unit(benchmark::kMicrosecond);

} // namespace Vantor
