/*
 * Flies pooled icons in two legs: a burst to random points around the start, then a flight to the
 * target, where a callback runs and the icon returns to the pool. The resource counter builds on
 * this: it lowers the shown number first and lets each landing raise it. The wallet itself is only
 * read here.
 */
#include "hud/feedback/UIFlyInWidget.h"

#include "core/persistence/ResourceService.h"
#include "hud/feedback/ResourceAssets.h"
#include "hud/feedback/UIResourceCountersPanel.h"
#include "platform/base/Random.h"
#include "platform/tweens/Tween.h"
#include "ui/root/UISystem.h"
#include "world/sound/SoundService.h"

namespace Vantor {

void UIFlyInWidget::OnPrepared() {
    auto putAway = [](UIFlyInItem& item) {
        item.GetObject().SetLocalScale({});
        item.SetActive(false);
    };
    // New items are put away at once, so they enter the pool in the same state as released ones:
    // inactive and at scale 0.
    auto create = [this, putAway] {
        UIFlyInItem& item = Clone(*_prefabItem, &GetObject());
        putAway(item);
        return &item;
    };
    _pool.emplace(ObjectPool<UIFlyInItem>::Calls{create, [](UIFlyInItem& item) { item.SetActive(true); }, putAway,
                      [](UIFlyInItem& item) { item.GetObject().Destroy(); }},
        _defaultCapacity, _maxCapacity);
}

static float DrawFromRange(Vector2 range) { return GameRandom().Between(range.x, range.y); }

void UIBurstFlyIn::Burst(const std::shared_ptr<const Sprite>& icon, int amount, Vector3 startPosition, Vector3 endPosition,
    const Function<void()>& onFlyInComplete) {
    for (int i = 0; i < amount; ++i) {
        UIFlyInItem& item = _flyInWidget->Get();
        item.SetIcon(icon);
        Object& thing = item.GetObject();
        // Local z is set to 0, so the icon stays in the plane of its parent.
        Vector3 start = thing.Parent()->PointToLocal(startPosition) * Vector3(1, 1, 0);
        thing.SetLocalPosition(start);

        Vector2 aside = GameRandom().InUnitCircle();
        aside *= DrawFromRange(_burstRadius);
        float duration = DrawFromRange(_burstDuration), delay = DrawFromRange(_burstDelay);
        // Shares the movement's delay but takes half its time: in a burst of 0.4 s the icon has
        // its full size after 0.2 s.
        ScaleTo(thing, 1, duration / 2).With(_burstScaleEase).Delayed(delay).On(TimeKind::Real);
        // The lambda copies the callback, which must outlive this call, but holds the item by
        // reference; the item stays out of the pool until FlyIn releases it.
        MoveLocalTo(thing, start + Vector3(aside.x, aside.y, 0), duration)
            .With(_burstEase)
            .Delayed(delay)
            .On(TimeKind::Real)
            .OnComplete(*this, [=, this, &item] { FlyIn(item, endPosition, onFlyInComplete); });
    }
}

void UIBurstFlyIn::FlyIn(UIFlyInItem& item, Vector3 endPosition, Function<void()> onComplete) {
    float delay = DrawFromRange(_flyInDelay);
    MoveTo(item, endPosition, DrawFromRange(_flyInDuration))
        .With(_flyInEase)
        .Delayed(delay)
        .On(TimeKind::Real)
        .OnComplete(*this, [=, this, &item] {
            // Runs before the release, while the item still belongs to this flight. An empty
            // callback is allowed.
            if (onComplete) onComplete();
            _flyInWidget->Release(item);
        });
}

void LandOnCounter(ResourceType type, int shownAmount) {
    auto& panel = UISystem::Get<UIResourceCountersPanel>();
    panel.Bounce(type);
    panel.SetAmountIfPossible(type, shownAmount);
    Services::Get<SoundService>().PlayMoneyFlyIn();
}

// Each landing shows the wallet less what is still in the air, so a gain in the meantime is not lost from the counter.
void UIBurstResourceFlyInCounter::Start() const {
    auto& panel = UISystem::Get<UIResourceCountersPanel>();
    Vector3 target = panel.GetFlyInTransform(ResourceType).Position();
    // With 100 in the wallet and an Amount of 5 the counter drops to 95, and the landings show 96
    // to 100. If 10 more are earned before the first landing, it shows 110 - 4 = 106.
    panel.SetAmountIfPossible(ResourceType, Services::Get<ResourceService>().Get(ResourceType) - Amount);

    // Every icon gets its own copy of this callback, so the count of icons in the air is shared
    // through a pointer; a plain int would be counted down separately in each copy.
    auto onLanding = [type = ResourceType, flying = std::make_shared<int>(Amount)] {
        LandOnCounter(type, Services::Get<ResourceService>().Get(type) - --*flying);
    };
    const auto& icon = Content::Only<ResourceAssets>().TypeBindings.Get(ResourceType).BlackOutlineSprite;
    UISystem::Get<UIFlyInWidget>().GetObject().Get<UIBurstFlyIn>().Burst(icon, Amount, StartPosition, target, onLanding);
}

} // namespace Vantor
