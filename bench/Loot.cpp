#include "City.h"
#include "Timing.h"
#include "Yard.h"
#include "core/persistence/ResourceService.h"
#include "economy/collectables/CollectablesService.h"
#include "platform/base/Memory.h"
#include "playtest/words/PlayerWords.h"

#include <benchmark/benchmark.h>

namespace Vantor {

namespace {

// What 300 items add to a frame while they are thrown, hang in the air and are pulled in, as a share of the physics library's frame in a
// full city.
void ItemsInFlight(benchmark::State& state) {
    City city;
    LibraryYard library;
    PutPlayer({-98, 0});
    auto& items = Services::Get<CollectablesService>();
    MicrosecondsPerFrame(600, App::RunFrame);
    MicrosecondsPerFrame(300, [&] { library.Step(); });

    OrderedMap<std::string, double> added;
    for (auto _ : state) {
        double without = MicrosecondsPerFrame(120, App::RunFrame), yardstick = MicrosecondsPerFrame(120, [&] { library.Step(); });
        auto measure = [&](const std::string& phase) { added[phase] += (MicrosecondsPerFrame(70, App::RunFrame) - without) / yardstick; };
        auto lyingAbout = items.ItemCount(); // the city has items of its own
        for (int heap = 0; heap < 10; ++heap)
            items.CreateFarmFlightReward(
                {-84, 1, 20 + 3.0f * static_cast<float>(heap)}, Reward::CreateWithResource(ResourceType::Plank, 30), 0);
        measure("thrown");
        MicrosecondsPerFrame(30, App::RunFrame);
        ptrdiff_t before = MemoryTaken();
        measure("hanging");
        state.counters["growth_hanging"] = static_cast<double>(MemoryTaken() - before) / 70;
        MicrosecondsPerFrame(760, App::RunFrame); // the pull begins after 15.3 s
        measure("pulled");
        while (items.ItemCount() > lyingAbout) App::RunFrame();
        MicrosecondsPerFrame(200, App::RunFrame);
        state.counters["yardstick_us"] = yardstick;
    }
    for (const auto& [phase, sum] : added) state.counters[phase] = benchmark::Counter(sum, benchmark::Counter::kAvgIterations);
}

} // namespace

BENCHMARK(ItemsInFlight)->Iterations(5)->Unit(benchmark::kMillisecond);

} // namespace Vantor
