#include "activities/battle_areas/LootChestSegmentCore.h"

#include "bandits/battle_areas/BattleAreaActivityService.h"
#include "core/services/CoroutineHost.h"
#include "core/services/Delay.h"
#include "economy/loot_chests/UnlockLootChestHelper.h"
#include "world/props/LootChestView.h"

namespace Vantor {

RoutineOf<RoutineHandle> LootChestSegmentCore::Loot(BattleAreaActivityHandle activity, std::string chestId, int banditLevel) {
    constexpr float timeLimit = 60; // seconds
    Ref<LootChestView> chest = Services::Get<BattleAreaActivityService>().GetLootChestView(activity);
    if (!chest) co_return {};

    // It goes on after the time limit and without the step, until the chest is hidden: the next fight starts its own.
    auto& host = Services::Get<CoroutineHost>();
    RoutineHandle hack = host.StartRoutine(UnlockLootChestHelper::AcquireUnlockPermissionRoutine(chest));
    Services::Get<Delay>().WaitUntil(host, [=] { return !hack.IsRunning() || !chest->IsActiveSelf(); }, [=] { hack.Stop(); });
    chest->AppearEffects();

    if (!co_await UntilWithin(timeLimit, [=] { return !hack.IsRunning(); })) co_return {};
    if (!chest->IsActiveSelf()) co_return {};
    UnlockLootChestHelper::Unlock(*chest);
    co_return host.StartRoutine(UnlockLootChestHelper::ApplyRewardsRoutine(chestId, banditLevel, 0, chest));
}

} // namespace Vantor
