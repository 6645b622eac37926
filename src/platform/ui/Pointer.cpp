/*
 * Turns the frame's touches into pointer events for the objects under each finger. DealOutTouches
 * gives a touch that began a Press, which picks its receivers once, at touch down, and addresses
 * all later events of that touch to them, even when the finger is elsewhere by then. The receivers
 * are kept as Refs and checked again before each event, since a handler may have removed or
 * deactivated them. Hit tests run from the topmost canvas and child down, and an event goes to the
 * nearest object at or above the hit one that handles its kind.
 */
#include "platform/ui/Pointer.h"

#include "platform/base/Log.h"
#include "platform/base/Reset.h"
#include "platform/device/Input.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Controls.h"
#include "platform/ui/Graphic.h"
#include "platform/ui/Surroundings.h"

#include <algorithm>
#include <ranges>

namespace Vantor::Platform {

namespace {

// An object without an enabled graphic that takes the pointer is never hit itself. It can still
// receive events of its children, because HandlerOf climbs from the hit object to its parents.
bool IsHit(const Object& object, Vector3 point) {
    const auto* graphic = object.Find<Graphic>();
    if (!graphic || !graphic->IsEnabled() || !graphic->TakesPointer()) return false;
    const auto* place = object.Find<Rectangle>();
    if (!place || !place->ContainsWorld(point)) return false;
    Surroundings around(object);
    return around.BlocksPointer && !around.Hides(point);
}

// Later siblings lie above earlier ones, children above their parents.
void AddHits(Object& object, Vector3 point, std::vector<Object*>& into) {
    for (Object* child : object.Children() | std::views::reverse) {
        // A child with a canvas of its own is left to the loop in HitsAt, which enters each active
        // canvas at its root. Entering it here as well could list its objects twice.
        if (child->IsActiveSelf() && !child->Find<Canvas>()) AddHits(*child, point, into);
    }
    // Added after its children, so that the front of the list is the topmost hit, as TopAt
    // expects.
    if (IsHit(object, point)) into.push_back(&object);
}

bool Listens(Component& part, PointerKind kind) {
    auto* listener = dynamic_cast<PointerListener*>(&part);
    // The kind may combine several bits, as for the drag receiver; one shared bit is enough.
    return listener && part.IsEnabled() && !part.IsGone() && listener->Handles() & kind;
}

Object* HandlerOf(PointerKind kind, Object* from) {
    for (Object* object = from; object; object = object->Parent()) {
        for (Component* part : object->Components()) {
            if (Listens(*part, kind)) return object;
        }
    }
    return nullptr;
}

void Tell(PointerKind kind, Object& object, PointerEvent& event) {
    for (Component* part : object.Components()) {
        if (Listens(*part, kind)) dynamic_cast<PointerListener&>(*part).OnPointer(kind, event);
    }
}

// Tracks one finger from touch down to release.
class Press {
public:
    explicit Press(const Touch& touch) {
        _event.Pointer = touch.Id;
        _event.Secondary = touch.Id == Input::RightButton;
        _event.Position = _event.PressedAt = touch.Position;
        _under = TopAt(touch.Position);
        _clicked = HandlerOf(PointerClick, _under.Get());
        // Click and drag receivers are searched for separately. On a button inside a list, the
        // click can belong to the button and the drag to the list.
        _dragged = HandlerOf(PointerKind(DragBegin | DragMove), _under.Get());
        _event.Pressed = HandlerOf(PointerDown, _under.Get());
        // An object that handles clicks but not PointerDown still counts as pressed, so that it
        // can get PointerUp and PointerExit.
        if (!_event.Pressed) _event.Pressed = _clicked;
        // Cleared at touch down, so that MayClick notices only a disabling that happens during
        // this press.
        if (auto* control = _clicked ? _clicked->Find<Control>() : nullptr) control->WasOff = false;
        // A touch holds a gliding list, also on one of its buttons, which would slip away from under the finger.
        if (auto* list = _under ? _under->FindUp<ScrollView>(Inactive::Skip) : nullptr) list->StopMovement();
        Send(PointerDown, _event.Pressed);
    }

    int Id() const { return _event.Pointer; }

    void Follow(const Touch& touch) {
        _event.Delta = touch.Position - _event.Position;
        _event.Position = touch.Position;
        // Checked on each update, so a click that was forbidden once stays lost for the rest of
        // the press.
        if (!MayClick()) _clicked = nullptr;
        // Movement comes before the release. A last jump that arrives together with the release
        // can therefore still start a drag, which then rules out the click.
        if (touch.Phase == TouchPhase::Moved || _event.Delta != Vector2()) Move();
        if (touch.Phase == TouchPhase::Ended) Release();
    }

private:
    // Canvas units that a finger must move to start a drag: 1.5 mm on a phone, because a tap trembles by 1 mm.
    static constexpr float DragStart = 24;

    static Object* TopAt(Vector2 pixels) {
        std::vector<Object*> hits;
        HitsAt(pixels, hits);
        return hits.empty() ? nullptr : hits.front();
    }

    void Send(PointerKind kind, const Ref<Object>& to) {
        Object* object = to.Get();
        if (!object || !object->IsActiveInTree()) return;
        Guarded("A touch", [&] { Tell(kind, *object, _event); });
    }

    // A control that was disabled during the press does not click, even if it is enabled again by the release.
    bool MayClick() const {
        const Object* object = _clicked.Get();
        if (!object || !object->IsActiveInTree()) return false;
        const auto* control = object->Find<Control>();
        return !control || (!control->WasOff && control->TakesTouches());
    }

    void Move() {
        // DragBegin and the first DragMove go out in the same step. That move carries just the
        // latest delta, not the whole way from PressedAt.
        if (!_event.Dragged && _dragged && IsFarEnough()) {
            _event.Dragged = _dragged;
            Send(DragBegin, _event.Dragged);
        }
        if (_event.Dragged) Send(DragMove, _event.Dragged);
        // Checked after the drag, because a list may have moved along with the finger.
        if (_isInside && !IsOverPressed()) {
            // Never set back, so PointerExit is sent at most once per press. A finger that returns
            // without having dragged can still click.
            _isInside = false;
            Send(PointerExit, _event.Pressed);
        }
    }

    bool IsFarEnough() const {
        const Canvas* canvas = Canvas::Of(*_dragged);
        // The threshold scales with the canvas: at 2 pixels per unit a drag starts after 24 * 2 =
        // 48 pixels.
        return canvas && Distance(_event.Position, _event.PressedAt) >= DragStart * canvas->PixelsPerUnit();
    }

    bool IsOverPressed() const {
        auto isOver = [&](const Ref<Object>& thing) {
            const Object* object = thing.Get();
            const Canvas* canvas = object ? Canvas::Of(*object) : nullptr;
            const auto* place = object ? object->Find<Rectangle>() : nullptr;
            return canvas && place && place->ContainsWorld(canvas->PixelToWorld(_event.Position));
        };
        // Either one is enough, because the graphic that was hit may stick out of the object that
        // handles the press.
        return isOver(_under) || isOver(_event.Pressed);
    }

    void Release() {
        // A copy, because handlers get the event by reference and could change Dragged before
        // DragEnd is sent.
        Ref<Object> dragged = _event.Dragged;
        // Decided before PointerUp is sent, since its handler may change what lies under the
        // finger. MayClick is asked afterwards, since the handler may also disable the control.
        bool isClick = _clicked && !dragged && HandlerOf(PointerClick, TopAt(_event.Position)) == _clicked.Get();
        Send(PointerUp, _event.Pressed);
        if (isClick && MayClick()) Send(PointerClick, _clicked);
        Send(DragEnd, dragged);
    }

    PointerEvent _event;
    Ref<Object> _under, _clicked, _dragged; // the graphic that was hit; the receivers of the click and the drag
    bool _isInside = true;
};

std::vector<Press>& Presses() {
    static Renewed<std::vector<Press>> presses;
    return presses;
}

} // namespace

// Appends to the list without clearing it. Canvases that come later in Active count as lying above
// earlier ones.
void HitsAt(Vector2 pixels, std::vector<Object*>& into) {
    for (Canvas* canvas : Canvas::Active() | std::views::reverse) {
        const auto* raycaster = canvas->GetObject().Find<PointerRaycaster>();
        if (raycaster && raycaster->IsEnabled()) AddHits(canvas->GetObject(), canvas->PixelToWorld(pixels), into);
    }
}

Object* Send(PointerKind kind, Object& from, PointerEvent& event) {
    Object* handler = HandlerOf(kind, &from);
    if (handler) Tell(kind, *handler, event);
    return handler;
}

void DealOutTouches() {
    Canvas::FitAll();
    for (const Touch& touch : Input::Pointers()) {
        auto press = std::ranges::find(Presses(), touch.Id, &Press::Id);
        // A touch without a Press whose beginning was not seen here is ignored.
        if (touch.Phase == TouchPhase::Began)
            Presses().emplace_back(touch);
        else if (press != Presses().end())
            press->Follow(touch);
        if (touch.Phase == TouchPhase::Ended) std::erase_if(Presses(), [&](const Press& ended) { return ended.Id() == touch.Id; });
    }
}

} // namespace Vantor::Platform
