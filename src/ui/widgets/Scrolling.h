#pragma once

#include "core/Core.h"
#include "platform/ui/Controls.h"

namespace Vantor {

// Computes the scroll position that brings a point of the content to a point of the viewport.
struct ScrollRectExtensions {
    static Vector2 CalculateTargetNormalizedPosition(
        const ScrollView& scrollRect, Vector3 targetWorldPoint, Vector3 viewportWorldTargetPoint);

    // Not used in this city.
    static float CalculateTargetHorizontalNormalizedPosition(const ScrollView& scrollRect, Vector3 target, Vector3 viewportTarget) {
        return CalculateTargetNormalizedPosition(scrollRect, target, viewportTarget).x;
    }

    static float CalculateTargetVerticalNormalizedPosition(const ScrollView& scrollRect, Vector3 target, Vector3 viewportTarget) {
        return CalculateTargetNormalizedPosition(scrollRect, target, viewportTarget).y;
    }
};

// A scroll view that can tween to a position. A drag cancels the tween.
class TweenScrollRect final : public ScrollView {
public:
    void TweenHorizontalNormalizedPosition(float value, bool ignoreTimeScale = false); // not used in this city
    void TweenVerticalNormalizedPosition(float value, bool ignoreTimeScale = false);

    void OnPointer(PointerKind kind, PointerEvent& event) override;

    static void Describe(Describer<TweenScrollRect>& type) { type.Base<ScrollView>(); }

private:
    void Glide(float Vector2::* axis, float value, bool ignoreTimeScale);
};

// Forwards an item's touches to the widget behind it, so that a drag that begins on an item still scrolls its list.
class UIDragEventsPropagator {
public:
    explicit UIDragEventsPropagator(const Object& owner) : _owner(const_cast<Object&>(owner)) {}

    void OnPointerDown(const PointerEvent& event); // finds the widget to forward to

    void Propagate(PointerKind kind, PointerEvent& event) const;

private:
    Ref<Object> _owner, _nextEventTarget;
};

} // namespace Vantor
