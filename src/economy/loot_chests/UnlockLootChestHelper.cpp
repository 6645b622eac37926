/*
 * Makes a standing chest wait for the player's hack and pays out its rewards. Callers await the
 * permission first, then unlock the chest and read their saved counter, and pass that count on to
 * choose the table.
 */
#include "economy/loot_chests/UnlockLootChestHelper.h"

#include "economy/loot_chests/LootChestsConfig.h"
#include "economy/rewards/RewardGeneratorService.h"
#include "player/interactions/PlayerHackingPresenter.h"
#include "units/character/Player.h"

namespace Vantor {

Routine UnlockLootChestHelper::AcquireUnlockPermissionRoutine(Ref<LootChestView> chestView) {
    constexpr float hackSeconds = 2;
    chestView->ShowEntranceArea();
    chestView->PlayIdleEffect();
    auto hack = Make<PlayerHackingPresenter>(true);
    // Runs on leaving the routine by any path, including being stopped from outside. It is
    // declared after the presenter and so is destroyed before it.
    Undo stopHack([running = Ref(*hack)] {
        if (running) running->Stop();
    });
    // A hack that ends without completing leaves the loop running, so another can start once the
    // player is inside again.
    while (hack->Status() != PlayerHackingStatus::Completed) {
        const auto* player = Services::TryGet<Player>();
        if (!hack->IsRunning() && player && chestView->IsInside(player->Position()) && hack->IsRunRelevant())
            hack->Run(hackSeconds, chestView->GetObject().Position(), Make<DefaultHackingHandler>());
        co_await NextFrame();
    }
    chestView->HideEntranceArea();
}

Routine UnlockLootChestHelper::ApplyRewardsRoutine(std::string chestId, int chestLevel, int unlockIndex, Ref<LootChestView> chestView) {
    const auto& table = Content::Only<LootChestsConfig>().GetRewardGeneratorConfig(chestId, chestLevel, unlockIndex);
    co_await LootChestRewardsApplier::ApplyRoutine(chestView, Services::Get<RewardGeneratorService>().Generate(table, chestLevel));
}

} // namespace Vantor
