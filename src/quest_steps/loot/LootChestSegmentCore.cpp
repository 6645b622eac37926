#include "quest_steps/loot/LootChestSegmentCore.h"

#include "bandits/battle_areas/BattleAreaActivityService.h"
#include "core/services/CoroutineHost.h"
#include "core/services/Delay.h"
#include "economy/loot_chests/LootChestView.h"
#include "economy/loot_chests/UnlockLootChestHelper.h"
#include "navigation/guidance/GuidanceMark.h"

namespace Vantor {

Routine LootChestSegmentCore::Loot(
    std::optional<NavigationLayer> layer, NavigationType type, BattleAreaActivityHandle activity, std::string chestId, int banditLevel) {
    constexpr float timeLimit = 60, pointerHeight = 1.2f; // s, m
    Ref<LootChestView> chest = Services::Get<BattleAreaActivityService>().GetLootChestView(activity);
    if (!chest) co_return;

    // The hack outlives this routine, but stops when the chest is deactivated: the next fight starts its own.
    auto& host = Services::Get<CoroutineHost>();
    RoutineHandle hack = host.StartRoutine(UnlockLootChestHelper::AcquireUnlockPermissionRoutine(chest));
    Services::Get<Delay>().WaitUntil(host, [=] { return !hack.IsRunning() || !chest->IsActiveSelf(); }, [=] { hack.Stop(); });
    chest->AppearEffects();

    GuidanceMark mark;
    Undo unmark([&] { mark.Remove(); });
    if (layer) {
        mark = GuidanceMark(*layer, "LootChest_target", chest->GetUnlockAreaCheckerPlacement().Position);
        mark.ShowPointer(type, pointerHeight);
        mark.StartGuiding(type);
    }
    bool hasEnded = co_await UntilWithin(timeLimit, [=] { return !hack.IsRunning(); });
    unmark.Now();
    if (!hasEnded || !chest->IsActiveSelf()) co_return;

    UnlockLootChestHelper::Unlock(*chest);
    co_await UnlockLootChestHelper::ApplyRewardsRoutine(chestId, banditLevel, 0, chest);
}

} // namespace Vantor
