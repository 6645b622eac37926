#include "economy/loot_chests/LootChestRewardsApplier.h"

#include "economy/collectables/CollectablesService.h"
#include "economy/rewards/RewardApplyService.h"

namespace Vantor {

void LootChestRewardsApplier::Prepare(LootChestView& view) {
    view.HideEntranceArea();
    view.OpenLid();
}

Vector3 LootChestRewardsApplier::ThrowDirection(Vector3 chestForward, int rewardIndex) {
    constexpr float between = 70, lift = 3; // degrees; metres up for each metre forward
    return Normalize(AngleAxis((1 - rewardIndex) * between, WorldUp) * chestForward + WorldUp * lift);
}

Routine LootChestRewardsApplier::ApplyRoutine(Ref<LootChestView> view, std::vector<Reward> rewards) {
    auto& applier = Services::Get<RewardApplyService>();
    std::vector<RewardCredit> credits; // all at once: the chest counts as opened, and the game may end before it has thrown everything out
    for (const Reward& reward : rewards) credits.push_back(CollectablesService::TryCredit(reward));
    for (int i = 0; i < std::ssize(rewards); ++i) {
        co_await view->AnimateLootPrepare();
        applier.StartRoutine(applier.ApplyDirectionalCollectableRewardRoutine(
            rewards[i], view->DropPivot().Position(), ThrowDirection(view->GetObject().Forward(), i), credits[i]));
        co_await view->AnimateLootDrop();
    }
    co_await view->CloseLid();
}

} // namespace Vantor
