#pragma once

#include "core/Core.h"
#include "platform/ui/Controls.h"

namespace Vantor {

// Where a list has to stand so that a point of its content comes to lie at a point of its viewport.
struct ScrollRectExtensions {
    static Vector2 CalculateTargetNormalizedPosition(
        const ScrollView& scrollRect, Vector3 targetWorldPoint, Vector3 viewportWorldTargetPoint);

    static float CalculateTargetHorizontalNormalizedPosition(const ScrollView& scrollRect, Vector3 target, Vector3 viewportTarget) {
        return CalculateTargetNormalizedPosition(scrollRect, target, viewportTarget).x;
    }

    static float CalculateTargetVerticalNormalizedPosition(const ScrollView& scrollRect, Vector3 target, Vector3 viewportTarget) {
        return CalculateTargetNormalizedPosition(scrollRect, target, viewportTarget).y;
    }
};

// A list that can glide to a place, until a finger takes over.
class TweenScrollRect final : public ScrollView {
public:
    void TweenHorizontalNormalizedPosition(float value, bool ignoreTimeScale = false);
    void TweenVerticalNormalizedPosition(float value, bool ignoreTimeScale = false);

    void OnPointer(PointerKind kind, PointerEvent& event) override;

    static void Describe(Describer<TweenScrollRect>& type) { type.Base<ScrollView>(); }

private:
    void Glide(float Vector2::* axis, float value, bool ignoreTimeScale);
};

// Hands the touches of an item on to what lies below it, so that a drag that begins on an item still moves its list.
class UIDragEventsPropagator {
public:
    explicit UIDragEventsPropagator(const Object& owner) : _owner(const_cast<Object&>(owner)) {}

    void OnPointerDown(const PointerEvent& event); // finds what lies below

    void Propagate(PointerKind kind, PointerEvent& event) const;

private:
    Ref<Object> _owner, _nextEventTarget;
};

} // namespace Vantor
