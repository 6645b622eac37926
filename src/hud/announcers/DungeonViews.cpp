/*
 * Draws the cooldown ring over a dungeon's entrance and plays the screen that hands out its
 * rewards. The reward screen builds an item for each reward, fades in, waits for the resource
 * counters to arrive, flies the items out one after another and fades away. _rewardItems is filled
 * in the order of _rewards, and the flights pair the two by index.
 */
#include "hud/announcers/DungeonViews.h"

#include "core/persistence/ResourceService.h"
#include "core/utility/PairTimeFormatter.h"
#include "hud/feedback/ResourceAssets.h"
#include "hud/feedback/UIResourceCountersPanel.h"
#include "platform/content/Content.h"
#include "platform/tweens/Movement.h"
#include "ui/root/UISystem.h"
#include "world/sound/SoundService.h"

namespace Vantor {

void UIDungeonOverhead::SetCooldown(TimeSpan remaining, float fillAmount) {
    _imageRing->SetFilled(fillAmount);
    int64_t seconds = std::chrono::duration_cast<std::chrono::seconds>(remaining).count();
    // The text is rebuilt when the whole second changes. The cast cuts off fractions, so 61.9 and
    // then 61.2 seconds both give 61, and the second call moves the ring alone.
    if (std::exchange(_shownSeconds, seconds) != seconds)
        _timerText->SetText(PairTimeFormatter::Format(remaining, PairTimeFormatFlags::AppendZeroSecondaryValue));
}

Routine UIDungeonCompleteAnnouncer::ShowRoutine() {
    constexpr float fade = 0.3f; // seconds
    const auto& assets = Content::Only<ResourceAssets>();
    auto& counters = UISystem::Get<UIResourceCountersPanel>();
    _canvasGroup->SetAlpha(0);
    // The instance comes from a pool, and a showing that was cut short may have left its items in
    // the container.
    DestroyRewardItems();
    _splitter = Make<UIResourcesSplitter>(*_rewardItemsContainer);
    for (const Reward& reward : _rewards) {
        UIRewardItem& item = Clone(*assets.UIRewardItemPrefab, _rewardItemsContainer.Get());
        item.Init();
        item.SetIconSprite(assets.TypeBindings.Get(reward.ResourceType).BlackOutlineSprite);
        item.SetAmountIfPossible(reward.Amount);
        _rewardItems.emplace_back(item);
    }
    co_await FadeTo(*_canvasGroup, 1, fade);
    co_await Seconds(1);

    // The counters have to finish moving before the flights begin, because FlyRoutine reads a
    // counter's position once and uses it as the target.
    for (const Reward& reward : _rewards) counters.SetVisibleAnimatedIfPossible(reward.ResourceType, true);
    auto isAnimating = [&](const Reward& reward) { return counters.IsAnimating(reward.ResourceType); };
    while (std::ranges::any_of(_rewards, isAnimating)) co_await NextFrame();
    for (size_t i = 0; i < _rewardItems.size(); ++i) {
        if (i > 0) co_await Seconds(0.3f);
        co_await FlyRoutine(_rewardItems[i], _rewards[i]);
    }
    DestroyRewardItems();
    co_await Seconds(0.7f);
    co_await FadeTo(*_canvasGroup, 0, fade);
}

Routine UIDungeonCompleteAnnouncer::FlyRoutine(Ref<UIRewardItem> item, Reward reward) {
    constexpr float radius = 150, flight = 0.7f; // canvas units; seconds
    ResourceType type = reward.ResourceType;
    // The reward is in the wallet already, so the count must begin below it: with 150 in the
    // wallet and a reward of 50, it begins at 100.
    int startAmount = Services::Get<ResourceService>().Get(type) - reward.Amount;
    Services::Get<SoundService>().PlayMoneyFlyOut();
    UIResourcesSplitter::Items pieces = co_await _splitter->SplitResource(item, type, radius);
    co_await Seconds(0.2f);
    Vector3 counter = UISystem::Get<UIResourceCountersPanel>().GetFlyInTransform(type).Position();
    co_await _splitter->ResourcesFlyToCounterRoutine(pieces, type, counter, startAmount, flight);
}

void UIDungeonCompleteAnnouncer::DestroyRewardItems() {
    // The list is emptied before the items are destroyed, and items that are already gone are
    // skipped.
    for (const Ref<UIRewardItem>& item : std::exchange(_rewardItems, {}))
        if (item) item->GetObject().Destroy();
}

} // namespace Vantor
