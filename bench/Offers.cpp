#include "City.h"
#include "Timing.h"
#include "Yard.h"
#include "construction/heists/BuildingLockService.h"
#include "construction/home/HomeService.h"
#include "economy/world_items/GoldBatService.h"
#include "economy/world_items/RewardOfferServices.h"
#include "platform/base/Memory.h"
#include "player/hub/PlayerService.h"
#include "quests/world/MotorbikeRewardedService.h"

#include <benchmark/benchmark.h>

namespace Vantor {

// The frame hooks of the home, the locks and the four offers, before the jeweller's and with everything on offer.
static void HousesAndOffers(benchmark::State& state) {
    LibraryYard library;
    City city;
    Services::Get<PlayerService>().Teleport({26, 0, 12}, {});
    auto& home = Services::Get<HomeService>();
    auto& locks = Services::Get<BuildingLockService>();
    home.UnlockHome("home_1");
    std::pair<WorldOfferService&, const char*> offers[] = {{Services::Get<GoldBatService>(), "gold_1"},
        {Services::Get<MotorbikeRewardedService>(), "bike_1"}, {Services::Get<WeaponCollectablesService>(), "weapon_1"},
        {Services::Get<ResourceRewardedCollectablesService>(), "resource_2"}};
    for (auto [service, id] : offers) service.TrySpawn(id);
    MicrosecondsPerFrame(300, [] { App::RunFrame(); });
    std::function<void()> hooks = [&] {
        home.OnLateUpdate();
        locks.OnUpdate();
        for (auto [service, id] : offers) service.OnUpdate();
    };
    ptrdiff_t before = MemoryTaken();
    double spent = MicrosecondsPerFrame(10000, hooks);
    state.counters["growth"] = static_cast<double>(MemoryTaken() - before);
    state.counters["offered"] =
        static_cast<double>(std::ranges::count_if(offers, [](auto& one) { return one.first.IsOffered(one.second); }));
    state.counters["of_yardstick"] = spent / MicrosecondsPerFrame(300, [&] { library.Step(); });
    for (auto _ : state) hooks();
}

BENCHMARK(HousesAndOffers)->Iterations(100000);

} // namespace Vantor
