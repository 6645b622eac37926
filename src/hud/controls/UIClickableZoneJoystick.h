#pragma once

#include "platform/base/Event.h"
#include "platform/ui/Pointer.h"
#include "ui/root/UIElement.h"

#include <optional>

namespace Vantor {

// The touch area behind all buttons. Turns fingers and mouse into one touch at a time, which begins when a finger comes down.
class UIClickableZoneJoystick final : public UIElement, public PointerListener {
public:
    Event<> ClickStarted, ClickEnded;
    Event<Vector2> Click; // a tap on the area, with its position in pixels

    Undo SetClicksAllowed(bool areClicksAllowed); // false refuses touches until the Undo, and ends one that is under way

    bool AreClicksAllowed() const { return !_refusals.Any(); }

    std::optional<Vector2> HeldAt() const; // in pixels; empty without a touch, or if it has just ended

    uint8_t Handles() const override { return PointerDown | PointerClick | DragBegin; } // a drag steers: it is no tap

    void OnPointer(PointerKind kind, PointerEvent& event) override;
    void OnFrame() override;

    static void Describe(Describer<UIClickableZoneJoystick>&) {}

private:
    void End();

    Holds _refusals;
    std::optional<int> _heldPointer;
};

} // namespace Vantor
