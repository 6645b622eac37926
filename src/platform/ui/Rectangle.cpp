/*
 * Computes a rectangle's size and place from its anchors, pivot, anchored position and size delta,
 * and writes the place into its object's local position. Until OnRegrouped first runs, setters
 * merely store their values and sizes are computed on demand. From then on a changed setting goes
 * through Settle, which caches the result and passes a new size or pivot on to the children. The
 * other way round, OnPlaced recognizes a local position that was written from elsewhere, because
 * it differs from _place, and derives the anchored position from it.
 */
#include "platform/ui/Rectangle.h"

#include "platform/ui/Canvas.h"
#include "platform/ui/Graphic.h"
#include "platform/ui/Layout.h"

#include <cmath>
#include <limits>

namespace Vantor::Platform {

Rectangle& Rectangle::Of(const Component& widget) {
    Object& object = widget.GetObject();
    auto* found = object.Find<Rectangle>();
    return found ? *found : object.Add<Rectangle>();
}

Rectangle* Rectangle::Above() const {
    if (_isSettled) return _above;
    Object* parent = GetObject().Parent();
    return parent ? parent->Find<Rectangle>() : nullptr;
}

void Rectangle::SetAnchors(Vector2 min, Vector2 max) {
    if (min == _anchorMin && max == _anchorMax) return;
    _anchorMin = min;
    _anchorMax = max;
    Settle();
}

void Rectangle::SetPivot(Vector2 pivot) {
    if (pivot == _pivot) return;
    _pivot = pivot;
    Settle();
}

void Rectangle::SetAnchoredPosition(Vector2 position) {
    if (position == _anchoredPosition) return;
    _anchoredPosition = position;
    Settle();
}

void Rectangle::SetSizeDelta(Vector2 delta) {
    if (delta == _sizeDelta) return;
    _sizeDelta = delta;
    Settle();
}

Vector2 Rectangle::Measured() const {
    const Rectangle* above = Above();
    // Without a parent rectangle the anchors have nothing to refer to: a canvas dictates the size,
    // and a template's root uses its size delta as it is.
    if (!above) {
        const auto* canvas = GetObject().Find<Canvas>();
        return canvas ? canvas->Size() : _sizeDelta;
    }
    // For example, in a parent 800 wide, anchors at 0.25 and 0.75 with a delta of -20 give 800 *
    // 0.5 - 20 = 380.
    return _anchorMin == _anchorMax ? _sizeDelta : above->Size() * (_anchorMax - _anchorMin) + _sizeDelta;
}

Vector2 Rectangle::Size() const { return _isSettled ? _size : Measured(); }

// Changes the delta by the missing amount, so the anchors stay. To get from 380 to 500 with a
// delta of -20, the delta becomes 100.
void Rectangle::SetSize(Vector2 size) { SetSizeDelta(_sizeDelta + size - Size()); }

void Rectangle::SetInset(Edge edge, float inset, float size) {
    bool isSideways = edge == Edge::Left || edge == Edge::Right, isFar = edge == Edge::Right || edge == Edge::Top;
    float Vector2::* axis = isSideways ? &Vector2::x : &Vector2::y;
    Vector2 min = _anchorMin, max = _anchorMax, delta = _sizeDelta, position = _anchoredPosition;
    // Both anchors of this axis move onto the chosen edge, so the size no longer depends on the
    // parent. The other axis keeps its settings.
    min.*axis = max.*axis = isFar ? 1 : 0;
    delta.*axis = size;
    // The position is that of the pivot. With an inset of 10 from the right, a size of 100 and a
    // pivot of 0.5 it is -10 - 50 = -60, which puts the right edge at -10.
    position.*axis = isFar ? -inset - size * (1 - _pivot.*axis) : inset + size * _pivot.*axis;
    if (min == _anchorMin && max == _anchorMax && delta == _sizeDelta && position == _anchoredPosition) return;
    _anchorMin = min;
    _anchorMax = max;
    _sizeDelta = delta;
    _anchoredPosition = position;
    Settle();
}

void Rectangle::Stretch() {
    _anchorMin = Vector2(0);
    _anchorMax = Vector2(1);
    _anchoredPosition = _sizeDelta = Vector2(0);
    Settle();
}

Rect Rectangle::Local() const {
    Vector2 size = Size();
    return {-_pivot * size, size};
}

std::array<Vector3, 4> Rectangle::WorldCorners() const {
    Rect local = Local();
    Vector2 min = local.Min, max = min + local.Size;
    const Matrix4& matrix = GetObject().LocalToWorld();
    return {
        matrix.Point({min.x, min.y, 0}),
        matrix.Point({min.x, max.y, 0}),
        matrix.Point({max.x, max.y, 0}),
        matrix.Point({max.x, min.y, 0}),
    };
}

bool Rectangle::ContainsWorld(Vector3 point) const {
    Vector3 scale = GetObject().LossyScale();
    if (scale.x == 0 || scale.y == 0) return false; // a zero scale maps every point onto the pivot
    constexpr float Rounding = 0.02f; // units: allows for rounding in world space, so that a corner counts as inside
    // The depth of the point is dropped, so points in front of or behind the plane count too.
    Vector3 local = GetObject().PointToLocal(point);
    Rect rect = Local();
    return rect.Contains(Vector2(local.x + Rounding, local.y + Rounding));
}

std::optional<Vector2> Rectangle::FromScreen(Vector2 pixels) const {
    const Canvas* canvas = Canvas::Of(GetObject());
    if (!canvas) return std::nullopt;
    Vector3 eye = canvas->Eye(), direction = canvas->PixelToWorld(pixels) - eye, normal = GetObject().Forward();
    float slope = Dot(direction, normal), distance = Dot(GetObject().Position() - eye, normal);
    // Gives up if the ray runs almost parallel to the plane, where the quotient would explode, or
    // if the plane lies behind the eye.
    if (std::abs(slope) < 1e-4f * direction.Length() || distance / slope < 0) return std::nullopt;
    Vector3 local = GetObject().PointToLocal(eye + direction * (distance / slope));
    return Vector2(local.x, local.y);
}

// Needs a parent rectangle; its callers check for one. In a parent 800 wide with a centered pivot,
// anchors at 0.25 and 0.75 and an own pivot of 0.5 give -400 + 800 * 0.5 = 0.
Vector2 Rectangle::AnchorPlace() const {
    Rect above = _above->Local();
    return above.Min + above.Size * (_anchorMin + (_anchorMax - _anchorMin) * _pivot);
}

void Rectangle::Settle() {
    if (!_isSettled) return;
    Vector2 size = Measured();
    // A new pivot counts as a new shape, because it shifts the frame in which the children are
    // placed.
    bool isReshaped = size != _size || _pivot != _settledPivot;
    // Stored before the children settle, because they read it through Size.
    _size = size;
    _settledPivot = _pivot;
    if (_above) MoveObject(AnchorPlace() + _anchoredPosition);
    // A mere move ends here: the children's places are relative to this object and stay valid.
    if (!isReshaped) return;

    if (auto* graphic = GetObject().Find<Graphic>()) graphic->MarkChanged();
    if (GetObject().Find<Mask>()) Graphic::MarkBelow(GetObject());
    MarkLayout(*this);
    for (Object* child : GetObject().Children()) {
        if (auto* place = child->Find<Rectangle>()) place->Settle();
    }
}

void Rectangle::MoveObject(Vector2 place) {
    if (place == _place) return;
    // Set before the object is moved, so that OnPlaced finds the position expected and does not
    // take it for one set by hand.
    _place = place;
    GetObject().SetLocalPosition({place.x, place.y, GetObject().LocalPosition().z});
}

// Updates the anchored position after the object's local position was written.
void Rectangle::FollowObject() {
    Vector3 local = GetObject().LocalPosition();
    // Without a parent rectangle its settings give no place, so any other than 0 was set by hand.
    _place = _above ? Vector2(local.x, local.y) : Vector2();
    // The inverse of the sum in Settle, which therefore arrives at the same place and leaves the
    // object there.
    if (_above) _anchoredPosition = _place - AnchorPlace();
}

bool Rectangle::IsWhereItBelongs() const {
    Vector3 local = GetObject().LocalPosition();
    return Vector2(local.x, local.y) == _place;
}

void Rectangle::OnPlaced(uint8_t) {
    if (!IsWhereItBelongs()) FollowObject();
    if (auto* graphic = GetObject().Find<Graphic>()) graphic->MarkMoved();
}

// A new rectangle goes where its settings say, unless its object was placed by hand. A reparented one keeps its local position.
void Rectangle::OnRegrouped() {
    Object* parent = GetObject().Parent();
    auto* above = parent ? parent->Find<Rectangle>() : nullptr;
    if (!_isSettled || above != _above) {
        // Having had a parent rectangle means that this is a reparenting. Otherwise a local
        // position other than 0 shows that the object was placed by hand, since _place is still 0.
        bool wasPut = _above || !IsWhereItBelongs();
        _isSettled = true;
        // Must precede FollowObject, which measures from the new parent's anchors.
        _above = above;
        if (wasPut) FollowObject();
        Settle();
    }
    MarkTree();
}

void Rectangle::MarkTree() {
    if (Canvas* canvas = Canvas::Of(GetObject())) canvas->MarkTree();
    MarkLayout(*this);
}

void Rectangle::OnEnabled() { MarkTree(); }

void Rectangle::OnDisabled() { MarkTree(); }

void Rectangle::AddToAll(Object& top) {
    // The parent comes first, so that a child's new rectangle finds it above itself.
    if (!top.Find<Rectangle>()) top.Add<Rectangle>();
    for (Object* child : top.Children()) AddToAll(*child);
}

} // namespace Vantor::Platform
