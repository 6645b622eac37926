/*
 * Measures what thirty working benches add to a frame of the city. Each round builds two fresh
 * cities, one without and one with the benches, and takes both through the same frames with the
 * player running in circles. The lowest cost of each kind is kept over the rounds, and their
 * difference is also given as a share of the physics library's step.
 */
#include "City.h"
#include "Timing.h"
#include "Yard.h"
#include "construction/constructs/ClickBuildingBehaviour.h"
#include "construction/constructs/ConstructBehaviour.h"
#include "construction/constructs/ConstructService.h"
#include "construction/orders/ProduceCollectableOrderBehaviour.h"
#include "construction/orders/StashOrderBehaviour.h"
#include "core/time/SystemClock.h"
#include "hud/input/StickFinger.h"
#include "platform/base/Memory.h"
#include "player/hub/PlayerService.h"

#include <benchmark/benchmark.h>

namespace Vantor {

// Ten each of converter, generator and stash in the park, 9 m apart as in the city.
static std::vector<Own<Workbench>> StartThirtyBenches() {
    const ConstructConfigs& configs = GetConstructConfigs();
    int64_t now = GetNowTimestamp(Services::Get<IClock>());
    SavedConstructs().StashState.LastIncomeTimeStamp = now;
    std::vector<ConstructSpawnPoint*> points;
    // Points on inactive objects count too, for each id below needs one to be cloned.
    Scenes::FindAll(points, Inactive::Include);
    std::vector<Own<Workbench>> benches;
    for (std::string id : {"bench_smelter", "bench_recycler", "stash_1"}) {
        // One state for each id, not for each bench: the ten of a kind are built with the same id.
        SavedConstructs().WorkbenchStates.Add({id, 10, TimerState{true, now}});
        for (int i = 0; i < 10; ++i) {
            Own<IOrderBehaviour> order;
            // An id without a produce config gets the stash order.
            if (const ProduceWorkbenchConfig* produce = configs.TryGetProduceWorkbenchConfig(id))
                order = Make<ProduceCollectableOrderBehaviour>(*produce, nullptr);
            else
                order = Make<StashOrderBehaviour>(configs.StashConfig);
            auto building = Make<ClickBuildingBehaviour>(id, configs.GetWorkbenchBuildCost(id), TimeSpan(), "");
            // Six to a row, counted over all three kinds. The eighth bench finds 7 before it:
            // column 1, row 1, so x is -71 + 9 = -62 and z is -15 - 9 = -24.
            Vector3 place(-71.f + benches.size() % 6 * 9, 0, -15.f - benches.size() / 6 * 9);
            ConstructSpawnPoint& point = Clone(**FindBy(points, id, &ConstructSpawnPoint::Id), Pose{place, {}});
            benches.push_back(Make<Workbench>(point, std::move(building), std::move(order)));
            benches.back()->SetInteractable(true);
            benches.back()->Start();
        }
    }
    return benches;
}

// The same frames of the city with and without them, the best of several runs. The player runs in circles, so overheads come and go.
// The quiet frames are those in which the memory does not grow.
static void ThirtyWorkingBenches(benchmark::State& state) {
    LibraryYard library;
    double without = INFINITY, with = INFINITY, yardstick = INFINITY;
    constexpr int frames = 240; // no item is finished meanwhile
    double quietWithout = 0, quietWith = 0;
    for (auto _ : state) {
        for (bool hasBenches : {false, true}) {
            City city;
            Services::Get<PlayerService>().Teleport({-48.5f, 0, -19.5f}, AngleAxis(180, WorldUp));
            StickFinger finger;
            float angle = 0;
            auto frame = [&] {
                // A full circle takes about 42 frames.
                angle += 0.15f;
                finger.Hold({std::cos(angle), std::sin(angle)});
                App::RunFrame();
            };
            MicrosecondsPerFrame(300, frame);
            // Declared after the city, so the benches are destroyed first, while the city they
            // stand in still exists.
            std::vector<Own<Workbench>> benches;
            if (hasBenches) benches = StartThirtyBenches();
            // Both cities run these frames, with benches or not, so that both are equally old when
            // the measuring begins.
            MicrosecondsPerFrame(160, frame);
            std::function<void()> measured = [&] {
                ptrdiff_t before = MemoryTaken();
                frame();
                (hasBenches ? quietWith : quietWithout) += MemoryTaken() == before;
            };
            double& best = hasBenches ? with : without;
            best = std::min(best, MicrosecondsPerFrame(frames, measured));
        }
        yardstick = std::min(yardstick, MicrosecondsPerFrame(300, [&] { library.Step(); }));
    }
    state.counters["added_us"] = with - without;
    state.counters["of_yardstick"] = (with - without) / yardstick;
    // The share of quiet frames, from 0 to 1: if all 240 frames of all 8 rounds are quiet, the sum
    // is 1920, divided by 240 gives 8, and the average over the rounds is 1.
    state.counters["quiet_frames"] = benchmark::Counter(quietWith / frames, benchmark::Counter::kAvgIterations);
    state.counters["quiet_frames_without"] = benchmark::Counter(quietWithout / frames, benchmark::Counter::kAvgIterations);
}

BENCHMARK(ThirtyWorkingBenches)->Iterations(8)->Unit(benchmark::kMillisecond);

} // namespace Vantor
