/*
 * Computes and tweens normalized scroll positions, and hands pointer events on to another object.
 * A glide reads and writes the view's current position on one axis, while the propagator picks its
 * target on pointer down and keeps it for the events that follow.
 */
#include "ui/widgets/Scrolling.h"

#include "platform/tweens/Tween.h"
#include "ui/tweening/TweenElement.h"

#include <algorithm>

namespace Vantor {

constexpr std::string_view GlideId = "scroll";

Vector2 ScrollRectExtensions::CalculateTargetNormalizedPosition(
    const ScrollView& scrollRect, Vector3 targetWorldPoint, Vector3 viewportWorldTargetPoint) {
    Vector3 way = scrollRect.Content->GetObject().VectorToLocal(viewportWorldTargetPoint - targetWorldPoint);
    Vector2 room = scrollRect.Content->Size() - scrollRect.Viewport->Size();
    Vector2 place = scrollRect.Normalized();
    if (room.x > 0) place.x -= way.x / room.x;
    // With content 1000 high and a viewport of 400, the room is 600. Moving a point up by 150
    // lowers the position by 0.25. An axis without room keeps its place, which also avoids
    // dividing by zero.
    if (room.y > 0) place.y -= way.y / room.y;
    return {Clamp01(place.x), Clamp01(place.y)};
}

void TweenScrollRect::TweenHorizontalNormalizedPosition(float value, bool ignoreTimeScale) { Glide(&Vector2::x, value, ignoreTimeScale); }

void TweenScrollRect::TweenVerticalNormalizedPosition(float value, bool ignoreTimeScale) { Glide(&Vector2::y, value, ignoreTimeScale); }

void TweenScrollRect::Glide(float Vector2::* axis, float value, bool ignoreTimeScale) {
    KillTweens(*this, GlideId);
    auto write = [this, axis](float part) {
        // Read anew at each step, so that the other axis keeps any change made meanwhile.
        Vector2 place = Normalized();
        place.*axis = part;
        SetNormalized(place);
    };
    To<float>(
        *this, [this, axis] { return Normalized().*axis; }, write, value, 0.3f)
        .On(ClockOf(ignoreTimeScale))
        .Named(GlideId)
        .BoundTo(*this, true);
}

void TweenScrollRect::OnPointer(PointerKind kind, PointerEvent& event) {
    if (kind == DragBegin || kind == DragMove) KillTweens(*this, GlideId);
    ScrollView::OnPointer(kind, event);
}

void UIDragEventsPropagator::OnPointerDown(const PointerEvent& event) {
    std::vector<Object*> hits;
    HitsAt(event.Position, hits);
    auto found = std::ranges::find(hits, _owner.Get());
    // Takes the hit right after the owner; if the owner was not hit or comes last, Propagate does
    // nothing.
    _nextEventTarget = found != hits.end() && found + 1 != hits.end() ? found[1] : nullptr;
}

void UIDragEventsPropagator::Propagate(PointerKind kind, PointerEvent& event) const {
    if (_nextEventTarget) Send(kind, *_nextEventTarget, event);
}

} // namespace Vantor
