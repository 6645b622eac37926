/*
 * Takes one city through the states of the world map in a fixed order: started, closed, opened for
 * the first time, open, and zoomed. Each state builds on the one before, so the measurements
 * cannot be reordered. Their results go into counters, apart from the time of the benchmark's own
 * loop.
 */
#include "City.h"
#include "Timing.h"
#include "navigation/guidance/NavigationLayerSwitcher.h"
#include "navigation/guidance/NavigationService.h"
#include "platform/base/Memory.h"
#include "platform/ui/DrawList.h"
#include "player/hub/PlayerService.h"
#include "quests/map/MapService.h"
#include "ui/root/UISystem.h"

#include <benchmark/benchmark.h>

namespace Vantor {

// A whole frame with a route across the city, with the world map closed, open, and being zoomed.
static void WorldMap(benchmark::State& state) {
    City city;
    Services::Get<PlayerService>().Teleport({-70, 0, 8}, {});
    auto& navigation = Services::Get<NavigationService>();
    Services::Get<NavigationLayerSwitcher>().CreateLayer("Bench", QuestKind::Line, false);
    // Finds the layer by its name, so the layer has to be created first.
    navigation.AddTarget({"Bench"}, navigation.PopPooledTransform({60, 0, -70}), NavigationType::QuestLine,
        NavigationPointConfig::CreateVisible(true), false, true);
    auto& map = Services::Get<MapService>();
    state.counters["start_us"] = MicrosecondsPerFrame(1, [&] { map.OnStart(); });
    std::function<void()> frame = [] {
        App::RunFrame();
        UpdateDrawLists();
    };
    auto measure = [&](const std::string& name, const std::function<void()>& work) {
        // These frames are not counted; they let the new state settle. The growth below is the sum
        // over 600 frames, not per frame.
        MicrosecondsPerFrame(300, work);
        ptrdiff_t before = MemoryTaken();
        double spent = MicrosecondsPerFrame(600, work);
        auto growth = double(MemoryTaken() - before);
        state.counters[name + "_us"] = spent;
        state.counters[name + "_growth"] = growth;
    };
    measure("closed", frame);
    state.counters["first_opening_us"] = MicrosecondsPerFrame(1, [&] {
        map.ShowMap(false);
        frame();
    });
    measure("open", frame);
    int turn = 0;
    measure("zoomed", [&] {
        // The scale differs in every frame: 2.01, 2.02 up to 2.99, then 2 again.
        UISystem::Get<UIMapView>().SetScale(2 + float(++turn % 100) / 100);
        frame();
    });
    // The map is still open here, at the last scale set.
    for (auto _ : state) frame();
}

BENCHMARK(WorldMap)->Iterations(600);

} // namespace Vantor
