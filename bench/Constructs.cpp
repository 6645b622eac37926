#include "City.h"
#include "Timing.h"
#include "Yard.h"
#include "construction/constructs/ClickBuildingBehaviour.h"
#include "construction/constructs/ConstructBehaviour.h"
#include "construction/constructs/ConstructService.h"
#include "construction/orders/ProduceCollectableOrderBehaviour.h"
#include "construction/orders/StashOrderBehaviour.h"
#include "core/time/SystemClock.h"
#include "player/hub/PlayerService.h"
#include "support/Allocations.h"

#include <benchmark/benchmark.h>

namespace Vantor {

// Ten each of converter, generator and stash on the city's own places, so that several overheads are on the screen.
static std::vector<Own<Workbench>> StartThirtyBenches() {
    const ConstructConfigs& configs = GetConstructConfigs();
    int64_t now = GetNowTimestamp(Services::Get<IClock>());
    SavedConstructs().StashState.LastIncomeTimeStamp = now;
    std::vector<ConstructSpawnPoint*> points;
    Scenes::FindAll(points, Inactive::Include);
    std::vector<Own<Workbench>> benches;
    for (std::string id : {"bench_smelter", "bench_recycler", "stash_1"}) {
        SavedConstructs().WorkbenchStates.Add({id, 10, TimerState{true, now}});
        for (int i = 0; i < 10; ++i) {
            Own<IOrderBehaviour> order;
            if (const ProduceWorkbenchConfig* produce = configs.TryGetProduceWorkbenchConfig(id))
                order = Make<ProduceCollectableOrderBehaviour>(*produce, nullptr);
            else
                order = Make<StashOrderBehaviour>(configs.StashConfig);
            auto building = Make<ClickBuildingBehaviour>(id, configs.GetWorkbenchBuildCost(id), TimeSpan(), "");
            benches.push_back(Make<Workbench>(**FindBy(points, id, &ConstructSpawnPoint::Id), std::move(building), std::move(order)));
            benches.back()->SetInteractable(true);
            benches.back()->Start();
        }
    }
    return benches;
}

// The same frames of the city with and without them; no item is finished meanwhile.
static void ThirtyWorkingBenches(benchmark::State& state) {
    LibraryYard library;
    double added = 0, yardstick = 0, allocated = 0;
    for (auto _ : state) {
        for (int sign : {-1, 1}) {
            City city;
            Services::Get<PlayerService>().Teleport({-48.5f, 0, -10}, AngleAxis(180, WorldUp));
            for (int i = 0; i < 300; ++i) App::RunFrame();
            std::vector<Own<Workbench>> benches;
            if (sign > 0) benches = StartThirtyBenches();
            for (int i = 0; i < 160; ++i) App::RunFrame();
            size_t before = allocations;
            added += sign * MicrosecondsPerFrame(240, App::RunFrame);
            allocated += sign * static_cast<double>(allocations - before);
            state.counters["overheads"] = std::ranges::count_if(benches, [](const auto& bench) { return bench->IsOverheadShown(); });
        }
        yardstick += MicrosecondsPerFrame(300, [&] { library.Step(); });
    }
    state.counters["added_us"] = benchmark::Counter(added, benchmark::Counter::kAvgIterations);
    state.counters["of_yardstick"] = added / yardstick;
    state.counters["added_allocations"] = allocated;
}

BENCHMARK(ThirtyWorkingBenches)->Iterations(3)->Unit(benchmark::kMillisecond);

} // namespace Vantor
