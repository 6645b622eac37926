/*
 * Offers an area's chest for a limited time while keeping it usable afterwards. Loot starts two
 * routines on the shared CoroutineHost, one for the hacking and one that pays out when it ends, so
 * that both can outlive the quest step. Loot itself only guides the player and waits. If it is
 * stopped early it takes both routines with it; if it ends normally it leaves them running.
 */
#include "quest_steps/loot/LootChestSegmentCore.h"

#include "bandits/battle_areas/BattleAreaActivityService.h"
#include "core/services/CoroutineHost.h"
#include "core/services/Delay.h"
#include "economy/loot_chests/LootChestView.h"
#include "economy/loot_chests/UnlockLootChestHelper.h"
#include "navigation/guidance/GuidanceMark.h"

namespace Vantor {

// Takes its arguments by value, as it may run on after Loot has returned. The hack also counts as
// ended when it was stopped because the chest was deactivated, so the chest is checked before
// anything is paid.
static Routine PayWhenHacked(RoutineHandle hack, Ref<LootChestView> chest, std::string chestId, int banditLevel, Function<void()> onPaid) {
    co_await Until([&] { return !hack.IsRunning(); });
    if (!chest || !chest->IsActiveSelf()) co_return;
    UnlockLootChestHelper::Unlock(*chest);
    co_await UnlockLootChestHelper::ApplyRewardsRoutine(chestId, banditLevel, 0, chest, std::move(onPaid));
}

Routine LootChestSegmentCore::Loot(std::optional<NavigationLayer> layer, NavigationType type, BattleAreaActivityHandle activity,
    std::string chestId, int banditLevel, float timeLimit, Function<void()> onPaid) {
    constexpr float pointerHeight = 1.2f; // m
    Ref<LootChestView> chest = Services::Get<BattleAreaActivityService>().GetLootChestView(activity);
    if (!chest) co_return;
    Services::Get<BattleAreaActivityService>().ShowLootChest(activity);

    // A player who comes after the time can still open the chest, until it is deactivated: the next fight starts its own.
    auto& host = Services::Get<CoroutineHost>();
    RoutineHandle hack = host.StartRoutine(UnlockLootChestHelper::AcquireUnlockPermissionRoutine(chest));
    // Ends the hack once the chest is deactivated, which in turn lets the payout routine finish
    // without paying.
    Services::Get<Delay>().WaitUntil(host, [=] { return !hack.IsRunning() || !chest->IsActiveSelf(); }, [=] { hack.Stop(); });
    RoutineHandle loot = host.StartRoutine(PayWhenHacked(hack, chest, chestId, banditLevel, std::move(onPaid)));
    bool isWithdrawn = true;
    // Both have to be stopped: with the hack alone stopped, the payout routine would take its end
    // for a success while the chest is still active.
    Undo withdraws([&] {
        if (!isWithdrawn) return;
        hack.Stop();
        loot.Stop();
    });
    chest->Appear();

    GuidanceMark mark;
    Undo unmark([&] { mark.Remove(); });
    if (layer) {
        mark = GuidanceMark(*layer, "LootChest_target", chest->GetUnlockAreaCheckerPlacement().Position);
        mark.ShowPointer(type, pointerHeight);
        mark.StartGuiding(type);
    }
    bool isHacked = co_await UntilWithin(timeLimit, [=] { return !hack.IsRunning(); });
    unmark.Now();
    // Within the time limit the step also waits for the rewards. A chest deactivated in that time
    // ends the wait too, as the payout routine then returns at once.
    if (isHacked) co_await Until([=] { return !loot.IsRunning(); });
    isWithdrawn = false;
}

} // namespace Vantor
