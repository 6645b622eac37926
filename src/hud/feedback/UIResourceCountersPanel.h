#pragma once

#include "core/Core.h"
#include "core/persistence/ResourceType.h"
#include "hud/switcher/IFadingHudElement.h"
#include "platform/base/Tables.h"
#include "platform/ui/Graphic.h"

#include <memory>
#include <span>
#include <vector>

namespace Vantor {

// One pill of the HUD's wallet: an icon and an amount.
class UIResourceCounter final : public Component {
public:
    void Init(std::shared_ptr<const Sprite> icon, Vector3 hideMoveDelta);
    void SetAmount(int amount);
    void Bounce();
    void SetVisible(bool isVisible, bool isAnimated); // slides in or out
    bool IsAnimating() const;

    bool IsVisible() const { return _isVisible; } // it may still be one too many for the row

    Object& FlyInTransform() const { return *_flyInTransform; }

    std::string_view Text() const { return _counter->Text(); }

    static void Describe(Describer<UIResourceCounter>& type) {
        using Counter = UIResourceCounter;
        type.Fields<&Counter::_moveRoot, &Counter::_iconImage, &Counter::_counter, &Counter::_bounceRoot, &Counter::_flyInTransform>();
    }

private:
    Ref<Object> _moveRoot, _bounceRoot, _flyInTransform;
    Ref<Image> _iconImage;
    Ref<Label> _counter;

    Vector3 _moveRootLocalPositionBackup, _hideMoveDelta;
    bool _isVisible = false;
};

// The wallet on the HUD: the five resources that changed last. Fly-ins land here and may hold its numbers back.
// A type without a counter is ignored, except by GetCounter, Bounce and GetFlyInTransform, which throw KeyNotFound.
class UIResourceCountersPanel final : public FadingHudElement {
public:
    void SetAmountIfPossible(ResourceType type, int amount);
    void SetVisibleAnimatedIfPossible(ResourceType type, bool isVisible);
    void MoveToTop(ResourceType type);
    void MoveToBottom(ResourceType type);
    bool IsAnimating(ResourceType type) const;

    UIResourceCounter& GetCounter(ResourceType type) const { return *_counters.Get(type); }

    void Bounce(ResourceType type) { GetCounter(type).Bounce(); }

    Object& GetFlyInTransform(ResourceType type) const { return GetCounter(type).FlyInTransform(); }

    Vector3 GetFlyInStartPosition() const { return _flyInStartPositionAnchor->Position(); }

    void SetVisibleOnly(std::span<const ResourceType> types); // for a window that spends these resources
    void ActivateAllCounters(); // undoes it, down to what a window below has asked for
    void HideEmptyCounters(); // of which the player has none, although something has asked for them

    void OnStarted() override;

    static void Describe(Describer<UIResourceCountersPanel>& type) {
        using Panel = UIResourceCountersPanel;
        type.Base<FadingHudElement>();
        type.Fields<&Panel::_counterPrefab, &Panel::_dollarCounterPrefab, &Panel::_countersParent, &Panel::_hideMoveDelta,
            &Panel::_flyInStartPositionAnchor, &Panel::_resourceTypes>();
    }

private:
    void OnAmountSet(ResourceType type, int total);
    void LimitCounters();

    const UIResourceCounter* _counterPrefab = nullptr;
    const UIResourceCounter* _dollarCounterPrefab = nullptr; // keeps a fixed place, over the progression panel's money counter
    Ref<Object> _countersParent, _flyInStartPositionAnchor;
    Vector3 _hideMoveDelta; // canvas units
    std::vector<ResourceType> _resourceTypes;

    OrderedMap<ResourceType, Ref<UIResourceCounter>> _counters;
    std::vector<std::vector<ResourceType>> _asked; // by the open windows: the bag opens over the clothes shop
};

} // namespace Vantor
