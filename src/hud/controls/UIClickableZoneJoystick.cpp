#include "hud/controls/UIClickableZoneJoystick.h"

#include "platform/device/Input.h"
#include "ui/widgets/TouchPlace.h"

namespace Vantor {

Undo UIClickableZoneJoystick::SetClicksAllowed(bool areClicksAllowed) {
    if (!areClicksAllowed && _heldPointer) End();
    return _refusals.TakeIf(!areClicksAllowed);
}

std::optional<Vector2> UIClickableZoneJoystick::HeldAt() const {
    std::span<const Touch> touches = Input::Pointers();
    const Touch* touch = _heldPointer ? FindBy(touches, *_heldPointer, &Touch::Id) : nullptr;
    return touch && touch->Phase != TouchPhase::Ended ? std::optional(touch->Position) : std::nullopt;
}

void UIClickableZoneJoystick::OnPointer(PointerKind kind, PointerEvent& event) {
    if (kind == PointerClick) return Click.Raise(event.Position);
    if (kind == DragBegin || !AreClicksAllowed() || event.Secondary) return;
    if (_heldPointer)
        _extraPointer = event.Pointer;
    else
        Begin(event.Pointer, event.Position);
}

void UIClickableZoneJoystick::OnFrame() {
    if (_heldPointer && !HeldAt()) End();
    if (_extraPointer && !FreeFingerStart(*_extraPointer)) _extraPointer.reset();
    if (!_heldPointer && AreClicksAllowed()) TakeWaitingFinger();
}

void UIClickableZoneJoystick::TakeWaitingFinger() {
    for (const Touch& touch : Input::Pointers()) {
        if (touch.Phase == TouchPhase::Ended || touch.Id == Input::RightButton || touch.Id == _extraPointer) continue;
        std::optional<Vector2> start = FreeFingerStart(touch.Id);
        if (start && IsOnTop(GetObject(), touch.Position)) return Begin(touch.Id, *start);
    }
}

void UIClickableZoneJoystick::Begin(int pointer, Vector2 start) {
    _heldPointer = pointer;
    _start = start;
    ClickStarted.Raise();
}

void UIClickableZoneJoystick::End() {
    _heldPointer.reset();
    ClickEnded.Raise();
}

} // namespace Vantor
