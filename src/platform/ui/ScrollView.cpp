/*
 * Scrolls a content rectangle behind a viewport, by finger, by a normalized place or by gliding on
 * after a release. Measure expresses the content's lower left corner and its limits in the
 * viewport's frame, and MoveTo turns a wanted corner into an anchored position. While a finger
 * drags, OnPointer tracks the speed; at the end of the drag it queues the view, and GlideAll moves
 * it on with each call until it is slow, held again or unable to scroll.
 */
#include "platform/base/Reset.h"
#include "platform/time/Clock.h"
#include "platform/ui/Controls.h"

#include <algorithm>
#include <cmath>
#include <vector>

namespace Vantor::Platform {

static Renewed<std::vector<Ref<ScrollView>>> gliding;

ScrollView::Range ScrollView::Measure() const {
    Rect view = Viewport->Local(), content = Content->Local();
    const Object &frame = Viewport->GetObject(), &inner = Content->GetObject(), &above = *inner.Parent();
    auto corner = [&](Vector2 point) {
        Vector3 place = inner.LocalPosition() + inner.LocalRotation() * (Vector3(point.x, point.y, 0) * inner.LocalScale());
        // Within the viewport itself the local transform is enough; with objects in between, the
        // corner goes through world space.
        if (&above != &frame) place = frame.PointToLocal(above.PointToWorld(place));
        return Vector2(place.x, place.y);
    };
    Vector2 low = corner(content.Min), size = corner(content.Min + content.Size) - low;
    // Low aligns the upper right corners, High the lower left ones. A view from 0 to 100 with
    // content 300 high gives -200 and 0. If the content is smaller than the view, Low exceeds
    // High.
    return {low, view.Min + view.Size - size, view.Min};
}

static bool HasRoom(float from, float to) { return to - from > 0.02f; } // units: less is rounding

Vector2 ScrollView::Normalized() const { // 0 where there is nothing to scroll
    auto [now, low, high] = Measure();
    auto share = [](float from, float at, float to) { return HasRoom(from, to) ? Clamp01((to - at) / (to - from)) : 0; };
    return {share(low.x, now.x, high.x), share(low.y, now.y, high.y)};
}

void ScrollView::SetNormalized(Vector2 place) {
    Range range = Measure();
    // The reverse of Normalized: 0 is the left or bottom end, 1 the right or top.
    Vector2 corner = range.High + (range.Low - range.High) * Vector2(Clamp01(place.x), Clamp01(place.y));
    MoveTo(corner, range);
}

void ScrollView::MoveTo(Vector2 corner, const Range& range) {
    Vector2 step = corner - range.Now;
    if (!HasRoom(range.Low.x, range.High.x)) step.x = 0;
    if (!HasRoom(range.Low.y, range.High.y)) step.y = 0;
    if (step == Vector2()) return;
    const Object &above = *Content->GetObject().Parent(), &frame = Viewport->GetObject();
    Vector3 moved(step.x, step.y, 0);
    // The step is measured in the viewport's frame, but the anchored position counts in that of
    // the content's parent.
    if (&above != &frame) moved = above.VectorToLocal(frame.VectorToWorld(moved));
    Content->SetAnchoredPosition(Content->AnchoredPosition() + Vector2(moved.x, moved.y));
}

void ScrollView::MoveBy(Vector2 step) {
    Range range = Measure();
    Vector2 corner = range.Now + Vector2(Horizontal ? step.x : 0, Vertical ? step.y : 0);
    // The inner minimum keeps the bounds in order for content smaller than the view, as std::clamp
    // requires.
    corner.x = std::clamp(corner.x, std::min(range.Low.x, range.High.x), range.High.x);
    corner.y = std::clamp(corner.y, std::min(range.Low.y, range.High.y), range.High.y);
    // Undoes the clamping on a locked axis, which might lie outside its range.
    if (!Horizontal) corner.x = range.Now.x;
    if (!Vertical) corner.y = range.Now.y;
    MoveTo(corner, range);
}

void ScrollView::OnPointer(PointerKind kind, PointerEvent& event) {
    if (!Content || !Viewport || !TakesTouches()) return;
    if (kind == DragBegin) _isHeld = true;
    if (kind == DragMove) {
        float perUnit = Canvas::Of(GetObject())->PixelsPerUnit(), seconds = std::max(Clock::RealDelta(), 0.001f);
        Vector2 step = event.Delta / perUnit;
        MoveBy(step);
        _movedAt = Clock::UnscaledTime();
        // Averages with the previous speed to smooth out jitter: from rest, a steady 400 gives
        // 200, 300, 350.
        _speed = Lerp(_speed, step / seconds, 0.5f);
    }
    if (kind == DragEnd) {
        constexpr double Rest = 0.06; // seconds: a finger that rested this long before release starts no glide
        if (Clock::UnscaledTime() - _movedAt > Rest) StopMovement();
        _isHeld = false;
        gliding.push_back(*this);
    }
}

void ScrollView::Glide() {
    constexpr float KeptPerSecond = 0.08f, Rest = 10; // the share of its speed; units a second at which it stops
    float seconds = Clock::RealDelta();
    MoveBy(_speed * seconds);
    // The power makes the slowdown independent of the frame rate: two steps of half a second keep
    // about 0.28 each, together 0.08.
    _speed *= std::pow(KeptPerSecond, seconds);
    if (_speed.Length() < Rest) StopMovement();
}

void ScrollView::GlideAll() {
    std::erase_if(gliding, [](const Ref<ScrollView>& view) {
        bool glides = view && !view->_isHeld && view->_speed != Vector2() && view->IsActiveInTree() && view->TakesTouches() &&
                      view->Content && view->Viewport;
        if (glides) view->Glide();
        // Dropping a held view loses nothing, because the end of its drag queues it again.
        return !glides;
    });
}

} // namespace Vantor::Platform
