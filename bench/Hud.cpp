#include "City.h"
#include "Timing.h"
#include "Yard.h"
#include "core/persistence/ResourceService.h"
#include "hud/input/StickFinger.h"
#include "hud/switcher/HudVisibilitySwitcher.h"
#include "navigation/guidance/NavigationLayerSwitcher.h"
#include "platform/base/Memory.h"
#include "platform/ui/DrawList.h"
#include "playtest/words/PlayerWords.h"
#include "ui/root/UISystem.h"

#include <benchmark/benchmark.h>

namespace Vantor {

namespace {

struct FrameCost {
    double Microseconds = 0; // while the player runs
    size_t Vertices = 0;
    ptrdiff_t Growth = 0; // of the memory, while the player stands, so that no text changes
};

// Every element, five counters, a route across the city and 39 more points on the map.
void FillHud() {
    Services::Get<HudVisibilitySwitcher>().SetAllVisibleNoQuests(true, false);
    for (auto type : {ResourceType::Plank, ResourceType::Screw, ResourceType::Metal, ResourceType::Gear, ResourceType::Wires})
        Services::Get<ResourceService>().Add(type, 12);
    auto& navigation = Services::Get<NavigationService>();
    NavigationLayer layer = Services::Get<NavigationLayerSwitcher>().CreateLayer("Bench", QuestKind::Line, false);
    for (int i = 0; i < 40; ++i) {
        Vector3 place =
            i == 0 ? Vector3(60, 0, -70) : Vector3(static_cast<float>(i % 8 * 28 - 100), 0, static_cast<float>(i / 8 * 40 - 80));
        navigation.AddTarget(layer, navigation.PopPooledTransform(place), NavigationType::QuestLine,
            NavigationPointConfig::CreateVisible(true), i > 0, true);
    }
}

FrameCost CostOfTheCity(bool withHud) {
    City city;
    PutPlayer({-98, 0});
    if (withHud)
        FillHud();
    else
        UISystem::GetCanvas().GetObject().Parent()->SetActive(false); // all canvases
    auto frame = [] {
        App::RunFrame();
        benchmark::DoNotOptimize(UpdateDrawLists().data());
    };
    FrameCost cost;
    MicrosecondsPerFrame(1200, frame);
    ptrdiff_t before = MemoryTaken();
    MicrosecondsPerFrame(600, frame);
    cost.Growth = MemoryTaken() - before;

    StickFinger finger;
    float angle = 0;
    cost.Microseconds = MicrosecondsPerFrame(3000, [&] {
        angle += 0.02f; // in circles
        finger.Hold({std::cos(angle), std::sin(angle)});
        frame();
    });
    finger.Hold({});
    for (const CanvasDrawing* canvas : UpdateDrawLists()) cost.Vertices += canvas->Vertices.size();
    return cost;
}

// The same minute of the city twice, with and without the HUD; the difference as a share of the physics library's frame in a full city.
void FullHud(benchmark::State& state) {
    LibraryYard library;
    double added = 0, yardstick = 0, growth = 0;
    for (auto _ : state) {
        FrameCost without = CostOfTheCity(false), with = CostOfTheCity(true);
        added += with.Microseconds - without.Microseconds;
        growth += static_cast<double>(with.Growth - without.Growth);
        state.counters["vertices"] = static_cast<double>(with.Vertices - without.Vertices);
        state.counters["whole_frame_us"] = with.Microseconds;
        yardstick += MicrosecondsPerFrame(300, [&] { library.Step(); });
    }
    state.counters["added_us"] = benchmark::Counter(added, benchmark::Counter::kAvgIterations);
    state.counters["of_yardstick"] = added / yardstick;
    state.counters["added_growth"] = growth;
}

} // namespace

BENCHMARK(FullHud)->Iterations(3)->Unit(benchmark::kMillisecond);

} // namespace Vantor
