#pragma once

#include "core/Core.h"
#include "core/persistence/ResourceType.h"
#include "platform/base/Pool.h"
#include "platform/time/Ease.h"
#include "platform/ui/Graphic.h"
#include "ui/root/UIElement.h"

#include <functional>
#include <memory>
#include <optional>

namespace Vantor {

// One icon of a burst.
class UIFlyInItem final : public Component {
public:
    void SetIcon(std::shared_ptr<const Sprite> icon) { _iconImage->SetSprite(std::move(icon)); }

    static void Describe(Describer<UIFlyInItem>& type) { type.Fields<&UIFlyInItem::_iconImage>(); }

private:
    Ref<Image> _iconImage;
};

// The layer on which bursts fly, and the pool of their icons.
class UIFlyInWidget final : public UIElement {
public:
    UIFlyInItem& Get() { return _pool->Get(); } // active, with scale 0

    void Release(UIFlyInItem& item) { _pool->Release(item); }

    void OnPrepared() override;

    static void Describe(Describer<UIFlyInWidget>& type) {
        type.Fields<&UIFlyInWidget::_prefabItem, &UIFlyInWidget::_defaultCapacity, &UIFlyInWidget::_maxCapacity>();
    }

private:
    const UIFlyInItem* _prefabItem = nullptr;
    int _defaultCapacity = 30, _maxCapacity = 200;

    std::optional<ObjectPool<UIFlyInItem>> _pool;
};

// Bursts icons out of a point and flies them to another, in real time. It is on the same object as UIFlyInWidget.
class UIBurstFlyIn final : public Component {
public:
    // The callback runs once for each icon that lands.
    void Burst(const std::shared_ptr<const Sprite>& icon, int amount, Vector3 startPosition, Vector3 endPosition,
        const Function<void()>& onFlyInComplete);

    static void Describe(Describer<UIBurstFlyIn>& type) {
        using Self = UIBurstFlyIn;
        type.Fields<&Self::_flyInWidget, &Self::_burstRadius, &Self::_burstDelay, &Self::_burstDuration, &Self::_burstEase,
            &Self::_burstScaleEase, &Self::_flyInDelay, &Self::_flyInDuration, &Self::_flyInEase>();
    }

private:
    void FlyIn(UIFlyInItem& item, Vector3 endPosition, Function<void()> onComplete);

    Ref<UIFlyInWidget> _flyInWidget;
    Vector2 _burstRadius; // least and most, in canvas units
    Vector2 _burstDelay, _burstDuration, _flyInDelay, _flyInDuration; // least and most, in seconds
    Ease _burstEase = Ease::Default, _burstScaleEase = Ease::Default, _flyInEase = Ease::Default;
};

// Shows a gain that the wallet already holds: the counter drops back, and one icon for each unit flies in and counts it up again.
struct UIBurstResourceFlyInCounter {
    Vector3 StartPosition; // in the canvases' world
    Vantor::ResourceType ResourceType = Vantor::ResourceType::Dollar;
    int Amount = 0;

    void Start() const;
};

void LandOnCounter(ResourceType type, int shownAmount); // an icon has arrived: bounce, number and sound

} // namespace Vantor
