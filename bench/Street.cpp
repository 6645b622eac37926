#include "City.h"
#include "Yard.h"
#include "city_life/population/TrafficNpcService.h"
#include "city_life/population/TrafficTransportService.h"
#include "navigation/guidance/NavigationLayerSwitcher.h"
#include "navigation/routes/RoadNavigationService.h"
#include "platform/base/Memory.h"
#include "playtest/words/PlayerWords.h"

#include <benchmark/benchmark.h>

namespace Vantor {

// Main Street with all its traffic and people, against the busy yard in the physics library alone. Counts the frames in which the memory
// grows, although no citizen or car spawns or leaves.
static void FrameOnMainStreet(benchmark::State& state) {
    City city;
    for (Vector2 place : {Vector2(-72, 60), {-72, -60}, {-44, 12}}) { // wakes the traffic points around
        PutPlayer(place);
        for (int i = 0; i < 1200; ++i) App::RunFrame();
    }
    const auto& citizens = Services::Get<TrafficNpcService>().Citizens();
    const auto& cars = Services::Get<TrafficTransportService>().Cars();
    auto population = [&] {
        uint64_t sum = 0;
        for (const auto& entry : citizens) sum += entry.Key.Identity();
        for (const auto& entry : cars) sum += entry.Key.Identity();
        return sum;
    };
    double people = 0, traffic = 0, growing = 0;
    LibraryYard library;
    auto frame = [&] {
        uint64_t before = population();
        ptrdiff_t taken = MemoryTaken();
        App::RunFrame();
        growing += MemoryTaken() != taken && population() == before;
        people += static_cast<double>(citizens.size());
        traffic += static_cast<double>(cars.size());
    };
    Compare(state, frame, [&] { library.Step(); });
    state.counters["citizens"] = benchmark::Counter(people, benchmark::Counter::kAvgIterations);
    state.counters["cars"] = benchmark::Counter(traffic, benchmark::Counter::kAvgIterations);
    state.counters["growing_frames"] = growing;
}

static void RouteAcrossTheCity(benchmark::State& state) {
    City city;
    for (int i = 0; i < 10; ++i) App::RunFrame();
    auto& roads = Services::Get<RoadNavigationService>();
    RoadNavigationPathBuildResult route;
    for (auto _ : state) roads.StartRoutine(roads.BuildPath({-104, 0, 24}, {104, 0, -70}, route)).Finish();
    state.counters["points"] = static_cast<double>(route.RoadPoints.size());
}

BENCHMARK(FrameOnMainStreet)->Unit(benchmark::kMicrosecond)->Iterations(3600);
BENCHMARK(RouteAcrossTheCity)->Unit(benchmark::kMicrosecond);

} // namespace Vantor
