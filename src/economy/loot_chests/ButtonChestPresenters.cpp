/*
 * Offers a chest through a widget with buttons and opens it on the answer. The three presenters
 * share one path: choose the reward table, show a ChestOffer, wait for a click or the timeout,
 * withdraw the offer, then open the chest and destroy it. Buttons and videos just set flags on the
 * offer, and the waiting routine polls them frame by frame. The table depends on how often this
 * chest id has been opened, so it is looked up before OpenOfferedChest raises that count.
 */
#include "economy/loot_chests/ButtonChestPresenters.h"

#include "combat/weapons/WeaponAssets.h"
#include "core/persistence/StateServices.h"
#include "economy/loot_chests/LootChestPlacementCalculator.h"
#include "economy/loot_chests/LootChestRewardsApplier.h"
#include "economy/loot_chests/LootChestsConfig.h"
#include "economy/rewards/RewardGeneratorService.h"
#include "hud/feedback/ResourceAssets.h"
#include "online/ads/IRewardedVideoService.h"
#include "platform/content/Content.h"
#include "platform/time/Clock.h"
#include "ui/overheads/UIOverheadSystem.h"
#include "ui/root/UISystem.h"
#include <cmath>

namespace Vantor {

namespace {

constexpr float ChestOfferSeconds = 60;

// The widget of one chest, and which of its buttons the player has pressed.
struct ChestOffer final : Owner {
    explicit ChestOffer(const LootChestView& view)
        : Widget(*UISystem::Get<UIOverheadSystem>().Add<UIChestUnlockOverhead>(view.RequirementPivot())) {
        constexpr float showDistance = 15; // metres
        UISystem::Get<UIOverheadSystem>().ShowWithAutoHide(*Widget, showDistance);
    }

    void Answer(bool isRewarded) {
        IsClicked = true;
        IsRewarded = isRewarded;
    }

    // The video may end after the offer was withdrawn; the Ref is then empty and the result is
    // dropped. A failed video leaves the offer unanswered, so the button can be pressed again.
    void AskForVideo(const std::string& uniqueId) {
        Services::Get<IRewardedVideoService>().Show(
            std::string(RewardedVideoPlacements::ChestCollect), uniqueId, [offer = Ref(*this)](const RewardedVideoShowResult& result) {
                if (offer && result.IsSuccess()) offer->Answer(true);
            });
    }

    // Returns on a click or when the time is up, and IsClicked tells the two apart. INFINITY stays
    // infinite when the frame time is subtracted, so such an offer waits for a click alone.
    Routine WaitForAnswer(float seconds) {
        for (; seconds > 0 && !IsClicked; seconds -= Clock::Delta()) co_await NextFrame();
    }

    Ref<UIChestUnlockOverhead> Widget;
    bool IsClicked = false, IsRewarded = false;
};

// Dropping the offer first keeps the fading widget's buttons from doing anything.
Routine WithdrawChestOffer(Own<ChestOffer>& offer) {
    // Copied out because the offer, which holds the reference, is dropped next. This is not a
    // coroutine itself, so the offer is gone as soon as it is called, and the caller must read its
    // flags before.
    Ref<UIChestUnlockOverhead> widget = offer->Widget;
    offer = {};
    return UISystem::Get<UIOverheadSystem>().HideAndRemoveRoutine(widget);
}

LootChestsState& ChestUnlockCounters() { return SavedGame().LootChestsState; }

const RewardGeneratorConfig& NextChestTable(const std::string& chestId, int level) {
    return Content::Only<LootChestsConfig>().GetRewardGeneratorConfig(chestId, level, ChestUnlockCounters().GetUnlockCount(chestId));
}

Routine OpenOfferedChest(Ref<LootChestView> view, std::string chestId, std::vector<Reward> rewards) {
    LootChestRewardsApplier::Prepare(*view);
    // Counted before the animation, so a chest that is cut short while throwing out its rewards
    // still counts as opened.
    ChestUnlockCounters().IncrementUnlockCount(chestId);
    co_await LootChestRewardsApplier::ApplyRoutine(view, std::move(rewards));
    LootChestViewFactory::Destroy(*view);
}

} // namespace

LootChestView& LootChestWithBonusPresenter::SpawnChest(
    const std::string& chestId, int level, Vector3 worldPoint, Vector3 hintLookDirection) {
    LootChestView& view = LootChestPlacementCalculator::SpawnChest(chestId, worldPoint, hintLookDirection);
    // Kept by view until LootRoutine takes it, since that routine is given the view alone.
    _instantiatedChestContexts.Add(view, PricedLootChestContext{chestId, level});
    return view;
}

// Describes the first weapon entry of the table; later ones are ignored. A table without one gives
// the colours of the Common rarity and leaves the level and the chance at their defaults.
WeaponChestModel LootChestWithBonusPresenter::CreateModel(const RewardGeneratorConfig& config, int chestLevel) {
    using enum RewardGeneratorEntryType;
    WeaponChestModel model;
    model.ChestLevel = chestLevel;
    Rarity rarity = Rarity::Common;
    auto entry = std::ranges::find_if(
        config.Entries, [](const auto& one) { return one.EntryType == DefiniteWeapon || one.EntryType == GeneratedWeapon; });
    if (entry != config.Entries.end()) {
        float share = 1;
        if (entry->EntryType == DefiniteWeapon) {
            rarity = entry->Weapon.Rarity;
            model.WeaponLevel = entry->Weapon.Level;
        } else {
            // A generated weapon is advertised by its highest rarity that can be rolled, so a
            // weight of 0 does not count. The chance is the entry's probability times that
            // rarity's share of the weights: with probability 0.5 and weights 3 and 1, the rarer
            // one has a share of 0.25, and 12.5 percent is shown as 12.
            const auto& weights = entry->WeaponGenerationConfig.RarityWeights;
            float sum = 0;
            for (const WeightedRarity& weight : weights) {
                sum += float(weight.Weight);
                if (weight.Weight > 0) rarity = std::max(rarity, weight.Value);
            }
            if (sum <= 0) throw InvalidOperation("A chest's weapon needs a rarity with a weight above 0");
            share = float(FindBy(weights, rarity, &WeightedRarity::Value)->Weight) / sum;
        }
        model.Chance = int(std::nearbyint(entry->Probability * share * 100)); // halves round to even
    }
    const auto& assets = Content::Only<WeaponAssets>();
    model.BackgroundColor = assets.GetInventoryBackgroundColor(rarity);
    model.BackgroundGlowColor = assets.GetInventoryBackgroundGlowColor(rarity);
    return model;
}

// The chest must come from this presenter's SpawnChest and can be looted once, because its entry
// is removed here.
Routine LootChestWithBonusPresenter::LootRoutine(Ref<LootChestView> chestView, bool withTutorial, bool withSelfDestruct, bool isFree) {
    PricedLootChestContext chest = _instantiatedChestContexts.Get(chestView);
    _instantiatedChestContexts.Remove(chestView);
    const RewardGeneratorConfig& table = NextChestTable(chest.ChestId, chest.Level);
    WeaponChestModel model = CreateModel(table, chest.Level);
    auto offer = Make<ChestOffer>(*chestView);
    isFree ? offer->Widget->SetFreeWeaponChest(model) : offer->Widget->SetAdWeaponChest(model);
    if (withTutorial) offer->Widget->ActivateTutorial();

    for (;;) {
        // Holds the click subscription for one round. Dropping it after the wait makes the button
        // dead until the next round, and keeps the rounds from piling up subscriptions.
        auto armed = Make<Owner>();
        offer->IsClicked = false;
        offer->Widget->WeaponButtonClicked.Subscribe(
            *armed, [&offer, isFree] { isFree ? offer->Answer(false) : offer->AskForVideo("loot_chest_with_bonus"); });
        // Each round gets the full time again.
        co_await offer->WaitForAnswer(withSelfDestruct ? ChestOfferSeconds : INFINITY);
        armed = {};
        // Time ran out: the chest vanishes without a reward, and its unlock count stays as it was.
        if (!offer->IsClicked) {
            co_await WithdrawChestOffer(offer);
            LootChestViewFactory::Destroy(*chestView);
            co_return;
        }
        std::vector<Reward> rewards = Services::Get<RewardGeneratorService>().Generate(table, chest.Level);
        if (std::ranges::none_of(rewards, &Reward::IsResource)) {
            co_await WithdrawChestOffer(offer);
            co_await OpenOfferedChest(chestView, chest.ChestId, rewards);
            co_return;
        }
        co_await Seconds(1); // a roll with a resource in it is dropped, and the chest is offered again
    }
}

// A click just shortens the wait: the chest opens the same way after the timeout, so the answer is
// not looked at.
Routine FreeLootChestsPresenter::SpawnAndLootRoutine(std::string chestId, int level, Vector3 worldPoint, Vector3 hintLookDirection) {
    const RewardGeneratorConfig& table = NextChestTable(chestId, level);
    Ref<LootChestView> view = LootChestPlacementCalculator::SpawnChest(chestId, worldPoint, hintLookDirection);
    auto offer = Make<ChestOffer>(*view);
    offer->Widget->SetFreeWeaponChest({});
    offer->Widget->WeaponButtonClicked.Subscribe(*offer, [&offer] { offer->Answer(false); });
    co_await offer->WaitForAnswer(ChestOfferSeconds);
    co_await WithdrawChestOffer(offer);
    co_await OpenOfferedChest(view, chestId, Services::Get<RewardGeneratorService>().Generate(table, level));
}

Routine ResourceLootChestsPresenter::SpawnAndLootRoutine(
    std::string chestId, int level, Vector3 worldPoint, Vector3 hintLookDirection, bool tutorialChest) {
    // The table's first entry alone decides the resource, and the low end of its range is the
    // amount; nothing is rolled. An empty table throws here.
    const RewardGeneratorConfigEntry& entry = NextChestTable(chestId, level).Entries.at(0);
    int amount = entry.AmountRange[0];
    Ref<LootChestView> view = LootChestPlacementCalculator::SpawnChest(chestId, worldPoint, hintLookDirection);
    auto offer = Make<ChestOffer>(*view);
    offer->Widget->SetResourceChest(
        {Content::Only<ResourceAssets>().TypeBindings.Get(entry.ResourceType).BlackOutlineSprite, amount, tutorialChest});
    offer->Widget->ResourceFreeButtonClicked.Subscribe(*offer, [&] { offer->Answer(false); });
    // The tutorial chest doubles its amount without a video. The captured locals outlive the
    // subscription, which ends when the offer is withdrawn.
    offer->Widget->ResourceAdButtonClicked.Subscribe(*offer, [&] { tutorialChest ? offer->Answer(true) : offer->AskForVideo(chestId); });
    co_await offer->WaitForAnswer(ChestOfferSeconds);
    // Worked out before the offer is withdrawn, since its flag is gone afterwards. An amount of 50
    // becomes 100 after a video, and stays 50 after the free button or the timeout.
    std::vector rewards{Reward::CreateWithResource(entry.ResourceType, offer->IsRewarded ? amount * 2 : amount)};
    co_await WithdrawChestOffer(offer);
    co_await OpenOfferedChest(view, chestId, rewards);
}

} // namespace Vantor
