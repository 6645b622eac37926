/*
 * Turns a gain into flying reward items and lets the counter catch up as they land. Splitting
 * replaces a source item with several smaller ones that scatter around it, and the fly routine
 * then launches these one after another, each carrying the total to show on landing. The single
 * fly-in takes the same flight with one item, after first lowering the counter by the reward. The
 * wallet is read but not changed here, so what moves is the display.
 */
#include "hud/feedback/UIResourcesSplitter.h"

#include "core/persistence/ResourceService.h"
#include "hud/feedback/ResourceAssets.h"
#include "hud/feedback/UIFlyInWidget.h"
#include "hud/feedback/UIResourceCountersPanel.h"
#include "platform/base/Random.h"
#include "ui/root/UISystem.h"

#include <algorithm>

namespace Vantor {

static UIRewardItem& CreateRewardItemUnder(Object* parent, ResourceType type, int amount) {
    const auto& assets = Content::Only<ResourceAssets>();
    UIRewardItem& item = Clone(*assets.UIRewardItemPrefab, parent);
    // Has to precede the amount, because setting the amount restores the label scale that Init
    // saves.
    item.Init();
    item.SetIconSprite(assets.TypeBindings.Get(type).BlackOutlineSprite);
    item.SetAmountIfPossible(amount);
    return item;
}

// A wish that depends on the size of the gain: 5 for 20 or less, 20 from 100 upwards, random in
// between. It may exceed a small amount, so SplitResource caps it.
int UIResourcesSplitter::GetPartsCount(int amount) {
    if (amount <= 20) return 5;
    if (amount <= 35) return GameRandom().Range(5, 8);
    if (amount <= 50) return GameRandom().Range(8, 11);
    return amount < 100 ? GameRandom().Range(10, 14) : 20;
}

UIRewardItem& UIResourcesSplitter::CreateUIRewardItem(ResourceType resourceType, int amount) const {
    UIRewardItem& item = CreateRewardItemUnder(_rewardItemsParent->Parent(), resourceType, amount);
    item.HideText(0);
    item.ActivationRoot().SetActive(true);
    return item;
}

RoutineOf<UIResourcesSplitter::Items> UIResourcesSplitter::SplitResource(
    Ref<UIRewardItem> sourceRewardItem, ResourceType resourceType, float radius) {
    constexpr float MaxSplitDelay = 0.02f, ScaleDownMainItemTime = 0.5f, FlySideTime = 0.5f; // seconds
    // The cap keeps parts from being worth nothing: an amount of 3 wishes for 5 parts and gets 3.
    // The lower bound of 1 still gives one item for an amount of 0, and avoids dividing by zero
    // below.
    int amount = sourceRewardItem->Amount(), parts = std::max(1, std::min(GetPartsCount(amount), amount));
    Object& source = sourceRewardItem->ActivationRoot();
    Vector3 start = source.Position();
    sourceRewardItem->HideText(ScaleDownMainItemTime);
    sourceRewardItem->StartRoutine(sourceRewardItem->AnimateAmountText(0, ScaleDownMainItemTime));
    ScaleTo(source, 0.3f, 0.6f).OnComplete(source, [&source] { source.SetActive(false); });

    Items items;
    for (int part = 1; part <= parts; ++part) {
        // The last part takes the remainder, so the parts add up to the amount: 23 in 5 parts
        // gives 4, 4, 4, 4 and 7.
        UIRewardItem& item = CreateUIRewardItem(resourceType, amount / parts + (part == parts ? amount % parts : 0));
        Object& root = item.ActivationRoot();
        Vector2 aside = GameRandom().InUnitCircle() * radius;
        // Must be set before the move below, which reads the local position as the centre of the
        // scatter.
        root.SetPosition(start);
        MoveLocalTo(root, root.LocalPosition() + Vector3(aside.x, aside.y, 0), FlySideTime);
        root.SetLocalScale(Vector3(0.3f));
        ScaleTo(root, 0.85f, FlySideTime).With(Ease::OutBack);
        items.emplace_back(item);
        // Staggers the parts. The last needs no wait after it, except when it is the sole one.
        if (part < parts || parts == 1) co_await Seconds(GameRandom().Between(0, MaxSplitDelay));
    }
    co_return items;
}

Routine UIResourcesSplitter::ResourcesFlyToCounterRoutine(
    Items items, ResourceType resourceType, Vector3 targetPosition, int currentAmount, float flyDuration) {
    constexpr float MaxFlyDelay = 0.1f; // seconds
    for (size_t i = 0; i < items.size(); ++i) {
        if (i > 0) co_await Seconds(GameRandom().Between(0, MaxFlyDelay));
        // A running total, fixed at launch: from 100, parts of 4, 4 and 7 carry 104, 108 and 115.
        currentAmount += items[i]->Amount();
        ResourceFlyAnimation(*items[i], resourceType, flyDuration, targetPosition, currentAmount);
    }
}

// It swings back sideways before it heads for the counter.
Tween UIResourcesSplitter::ResourceFlyAnimation(
    UIRewardItem& item, ResourceType resourceType, float duration, Vector3 targetPosition, int counterAmount) {
    constexpr float Shrinking = 0.5f; // seconds
    Object& root = item.ActivationRoot();
    MoveTo(root, targetPosition, duration, AxisX).With(Ease::InBack).On(TimeKind::Scaled);
    // Shrinking fills the last half second of the flight: with a duration of 0.8 it begins at 0.3.
    // Flights shorter than half a second begin it at once.
    ScaleTo(root, 0.5f, Shrinking).With(Ease::OutCirc).Delayed(std::max(0.0f, duration - Shrinking)).On(TimeKind::Scaled);
    // Both axes take the same duration, so the end of this one stands for the landing of the whole
    // item.
    return MoveTo(root, targetPosition, duration, AxisY).With(Ease::InQuad).On(TimeKind::Scaled).OnComplete(item, [=, &item] {
        item.ActivationRoot().SetActive(false);
        LandOnCounter(resourceType, counterAmount);
        item.GetObject().Destroy(1);
    });
}

// Runs on the panel, so the counter is corrected even if the caller is gone.
static Routine FlySingleRewardRoutine(UIResourceCountersPanel& panel, Reward reward, float time, Undo) {
    int total = Services::Get<ResourceService>().Get(reward.ResourceType);
    // Takes the gain back out of the display until the item lands: with 120 in the wallet and a
    // reward of 20, the counter shows 100.
    panel.SetAmountIfPossible(reward.ResourceType, total - reward.Amount);
    Ref item = CreateRewardItemUnder(panel.GetObject().Parent(), reward.ResourceType, reward.Amount);
    item->GetObject().SetPosition(panel.GetFlyInStartPosition());
    co_await UIRewardItemTweenFactory::AppearActivationRootTween(*item, 3, 1.5f);
    co_await Seconds(0.7f);
    // Read after the appearance and the pause, about 1.4 s in, because the counter may have moved
    // in the row meanwhile.
    Vector3 target = panel.GetFlyInTransform(reward.ResourceType).Position();
    co_await UIResourcesSplitter::ResourceFlyAnimation(*item, reward.ResourceType, time, target, total);
    // The wallet may have changed during the flight, which makes the total from the start out of
    // date.
    panel.SetAmountIfPossible(reward.ResourceType, Services::Get<ResourceService>().Get(reward.ResourceType));
}

void UIFlyInCounter::FlyInCounter(const Reward& reward, float time) {
    auto& panel = UISystem::Get<UIResourceCountersPanel>();
    // The hold goes into the routine as an argument and so lives as long as the routine does,
    // which keeps IsSomethingFlyingIn true for the flight.
    panel.StartRoutine(FlySingleRewardRoutine(panel, reward, time, _flights.Take()));
}

} // namespace Vantor
