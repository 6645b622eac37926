#include "economy/loot_chests/UnlockLootChestHelper.h"

#include "economy/loot_chests/LootChestsConfig.h"
#include "economy/rewards/RewardGeneratorService.h"
#include "player/hub/Player.h"
#include "player/interactions/PlayerHackingPresenter.h"
#include "ui/overheads/UILockedOverhead.h"
#include "ui/overheads/UIOverheadSystem.h"
#include "ui/root/UISystem.h"

namespace Vantor {

static UILockedOverhead* AskToStand(const LootChestView& chest) {
    auto& overheads = UISystem::Get<UIOverheadSystem>();
    auto* lock = overheads.Add<UILockedOverhead>(chest.RequirementPivot());
    lock->SetText("STAND STILL");
    overheads.Show(*lock);
    return lock;
}

static void RemoveLock(Ref<UILockedOverhead>& lock) {
    if (lock) UISystem::Get<UIOverheadSystem>().HideAndRemove(*lock);
    lock = nullptr;
}

Routine UnlockLootChestHelper::AcquireUnlockPermissionRoutine(Ref<LootChestView> chestView) {
    constexpr float hackSeconds = 2;
    chestView->ShowEntranceArea();
    chestView->PlayIdleEffect();
    auto hack = Make<PlayerHackingPresenter>(true);
    Undo stopHack([running = Ref(*hack)] {
        if (running) running->Stop();
    });
    Ref<UILockedOverhead> lock; // tells a player who keeps running beside the chest what opens it
    Undo removeLock([&] { RemoveLock(lock); });
    while (hack->Status() != PlayerHackingStatus::Completed) {
        const auto* player = Services::TryGet<Player>();
        bool isWaiting = !hack->IsRunning() && player && chestView->IsInside(player->Position()) && hack->IsPlayerAble();
        bool isStanding = isWaiting && hack->IsRunRelevant();
        if (!isWaiting || isStanding)
            RemoveLock(lock);
        else if (!lock)
            lock = AskToStand(*chestView);
        if (isStanding) hack->Run(hackSeconds, chestView->GetObject().Position(), Make<DefaultHackingHandler>());
        co_await NextFrame();
    }
    chestView->HideEntranceArea();
}

Routine UnlockLootChestHelper::ApplyRewardsRoutine(
    std::string chestId, int chestLevel, int unlockIndex, Ref<LootChestView> chestView, Function<void()> onPaid) {
    const auto& table = Content::Only<LootChestsConfig>().GetRewardGeneratorConfig(chestId, chestLevel, unlockIndex);
    co_await LootChestRewardsApplier::ApplyRoutine(
        chestView, Services::Get<RewardGeneratorService>().Generate(table, chestLevel), std::move(onPaid));
}

} // namespace Vantor
