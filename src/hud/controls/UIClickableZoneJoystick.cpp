/*
 * Tracks at most one held pointer. OnPointer takes it, OnFrame polls the device for its release,
 * and End closes the touch, so ClickStarted is followed by ClickEnded before another touch starts.
 */
#include "hud/controls/UIClickableZoneJoystick.h"

#include "platform/device/Input.h"

namespace Vantor {

Undo UIClickableZoneJoystick::SetClicksAllowed(bool areClicksAllowed) {
    if (!areClicksAllowed && _heldPointer) End();
    return _refusals.TakeIf(!areClicksAllowed);
}

std::optional<Vector2> UIClickableZoneJoystick::HeldAt() const {
    std::span<const Touch> touches = Input::Pointers();
    // A pointer missing from the list counts as lifted, just like one in its Ended phase.
    const Touch* touch = _heldPointer ? FindBy(touches, *_heldPointer, &Touch::Id) : nullptr;
    return touch && touch->Phase != TouchPhase::Ended ? std::optional(touch->Position) : std::nullopt;
}

void UIClickableZoneJoystick::OnPointer(PointerKind kind, PointerEvent& event) {
    if (kind == PointerClick) return Click.Raise(event.Position);
    if (kind != PointerDown || event.Secondary || !AreClicksAllowed()) return;
    OnFrame(); // the other thumb may have been lifted in this very frame
    if (_heldPointer) return;
    _heldPointer = event.Pointer;
    ClickStarted.Raise();
}

void UIClickableZoneJoystick::OnFrame() {
    if (_heldPointer && !HeldAt()) End();
}

void UIClickableZoneJoystick::End() {
    // Cleared before the event, so listeners that ask HeldAt find no touch.
    _heldPointer.reset();
    ClickEnded.Raise();
}

} // namespace Vantor
