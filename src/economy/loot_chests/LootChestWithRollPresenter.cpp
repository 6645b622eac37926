/*
 * Runs one roll chest at a time as a small state machine driven by the widget's buttons. RollLoot
 * spawns the chest, stores the roll state and shows the widget; from then on clicks start the
 * spin, the reroll or the claim. The roll state is shared by these routines, and its presence
 * marks the presenter as busy. The claim destroys the chest, which lets RollLoot end, and then
 * clears the state for the next chest.
 */
#include "economy/loot_chests/LootChestWithRollPresenter.h"

#include "combat/weapons/WeaponAssets.h"
#include "combat/weapons/WeaponConfigCollection.h"
#include "core/services/CoroutineHost.h"
#include "economy/loot_chests/LootChestPlacementCalculator.h"
#include "economy/loot_chests/LootChestRewardsApplier.h"
#include "economy/loot_chests/LootChestsConfig.h"
#include "online/ads/IRewardedVideoService.h"
#include "online/ads/RewardedVideo.h"
#include "ui/overheads/UIOverheadSystem.h"
#include "ui/root/UISystem.h"

namespace Vantor {

static const std::string RerollPlacement(RewardedVideoPlacements::ChestReroll);

LootChestWithRollPresenter::LootChestWithRollPresenter() : _overhead(UISystem::Get<UIOverheadSystem>().Add<UIChestRollOverhead>()) {
    _overhead->RollClicked.Subscribe(*this, [this] {
        // SelectedIndex is -1 until the first spin picks a tile, so later presses on Roll do
        // nothing for this chest.
        if (_roll && _roll->SelectedIndex < 0) _currentRoutine = Services::Get<CoroutineHost>().StartRoutine(RollRoutine());
    });
    _overhead->RerollClicked.Subscribe(*this, [this] { Choose(&LootChestWithRollPresenter::RerollRoutine); });
    _overhead->ClaimClicked.Subscribe(*this, [this] { Choose(&LootChestWithRollPresenter::ClaimRewardRoutine); });
}

Routine LootChestWithRollPresenter::RollLoot(
    std::string chestId, std::string placementId, int level, Vector3 worldPoint, Vector3 hintLookDirection) {
    constexpr float shownWithin = 15; // m
    while (_roll) co_await NextFrame();
    // The generator is set up after the wait, since the previous chest still uses its own
    // configuration for rerolls and for the final reward. From here to the assignment of _roll
    // nothing suspends, so a second waiting chest can't slip in.
    _generator->SetConfig(*Content::Only<LootChestsConfig>().GetRollChestRewardConfig(chestId), level);
    Ref<LootChestView> view = LootChestPlacementCalculator::SpawnChest(chestId, worldPoint, hintLookDirection);
    _roll = RollState{view, placementId, _generator->GeneratePossibleRewards()};
    view->Appear();
    co_await Seconds(0.5f);

    auto& overheads = UISystem::Get<UIOverheadSystem>();
    overheads.SetPivot(*_overhead, view->RequirementPivot());
    overheads.ShowWithAutoHide(*_overhead, shownWithin);
    _overhead->Fill(GenerateRollingItems());
    _overhead->ShowRollButton();
    co_await Until([view] { return !view; });
}

std::vector<Ref<UIRollingItem>> LootChestWithRollPresenter::GenerateRollingItems() {
    const auto& colors = Content::Only<WeaponAssets>();
    Rarity best = Rarity::Common;
    for (const Reward& reward : _roll->PossibleRewards) best = std::max(best, reward.Weapon.Rarity);
    std::vector<Ref<UIRollingItem>> tiles;
    for (const Reward& reward : _roll->PossibleRewards) {
        UIRollingItem& tile = *tiles.emplace_back(_overhead->GetInstanceItem());
        // A reward that is no weapon keeps the prefab's look, yet its tile stays in the list: tile
        // i must stand for possible reward i, because one index selects both.
        if (!reward.IsWeapon()) continue;
        Rarity rarity = reward.Weapon.Rarity;
        tile.SetIcon(Content::Only<WeaponConfigCollection>().GetIcon(reward.Weapon));
        tile.SetColors(colors.GetInventoryBackgroundColor(rarity), colors.GetInventoryBackgroundGlowColor(rarity),
            colors.GetInventoryStrokeColor(rarity));
        tile.SetIsBestReward(rarity == best);
        tile.Rarity = std::to_underlying(rarity);
    }
    return tiles;
}

// Taking CanChoose with the exchange lets the first press win and drops further ones until a
// routine gives it back. The stop matters when Reroll is pressed during the pause before Claim
// appears, as RollRoutine is still running then.
void LootChestWithRollPresenter::Choose(Routine (LootChestWithRollPresenter::*choice)()) {
    if (!_roll || !std::exchange(_roll->CanChoose, false)) return;
    _currentRoutine.Stop();
    _currentRoutine = Services::Get<CoroutineHost>().StartRoutine((this->*choice)());
}

Routine LootChestWithRollPresenter::RollRoutine() {
    // The result is fixed before the reel moves; the spin just shows it. On the first spin
    // PreviousRoll is -1 and RollCount is 0.
    _roll->SelectedIndex = _generator->RollIndex(_roll->PreviousRoll, _roll->RollCount);
    _overhead->HideButtons();
    co_await _overhead->Roll(_roll->SelectedIndex);
    _roll->CanChoose = true;
    _overhead->ShowRerollButton();
    _interactionTracker.TrackIfNeeded(_roll->PlacementId, RerollPlacement, _roll->PlacementId);
    co_await Seconds(0.7f);
    _overhead->ShowClaimButton();
}

Routine LootChestWithRollPresenter::RerollRoutine() {
    if (!co_await WatchRewardedVideo(RerollPlacement, _roll->PlacementId)) {
        _roll->CanChoose = true;
        _overhead->ShowClaimButton(); // an early press has stopped the routine that would have shown it
        co_return;
    }
    // Reached only after the video has counted. If the first spin gave index 2, the next one is
    // drawn with RollCount 1 and PreviousRoll 2.
    ++_roll->RollCount;
    _roll->PreviousRoll = _roll->SelectedIndex;
    co_await RollRoutine();
}

Routine LootChestWithRollPresenter::ClaimRewardRoutine() {
    Ref<LootChestView> view = _roll->ChestView;
    _overhead->HideButtons();
    co_await _overhead->PlayClaim();
    UISystem::Get<UIOverheadSystem>().Hide(*_overhead);
    LootChestRewardsApplier::Prepare(*view);
    // The selected index is still needed here, so _roll must outlive the reward routine. CanChoose
    // stays false throughout, so the claim can't be started twice.
    co_await LootChestRewardsApplier::ApplyRoutine(view, _generator->GenerateRewards(_roll->PossibleRewards.at(_roll->SelectedIndex)));
    LootChestViewFactory::Destroy(*view);
    _roll.reset();
}

} // namespace Vantor
