#include "City.h"
#include "inventory/InventoryService.h"
#include "inventory/screen/InventoryPresenter.h"
#include "platform/base/Memory.h"

#include <benchmark/benchmark.h>

namespace Vantor {

// A frame with a full bag open: as it stands (0), and with all its cells built anew (1).
static void FrameOfTheBag(benchmark::State& state) {
    City city;
    auto& inventory = Services::Get<InventoryService>();
    while (inventory.HasEmptyInventorySlots()) inventory.AddWeapon({"weapon_smg", 0, 7, 0, Rarity::Rare});
    inventory.ShowInventory();
    for (int i = 0; i < 120; ++i) App::RunFrame();
    ptrdiff_t before = MemoryTaken();
    for (auto _ : state) {
        if (state.range(0)) inventory.GetPresenter().RefreshInventory();
        App::RunFrame();
    }
    state.counters["growth"] = benchmark::Counter(static_cast<double>(MemoryTaken() - before), benchmark::Counter::kAvgIterations);
}

BENCHMARK(FrameOfTheBag)->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond);

} // namespace Vantor
