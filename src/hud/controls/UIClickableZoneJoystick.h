#pragma once

#include "platform/base/Event.h"
#include "platform/ui/Pointer.h"
#include "ui/root/UIElement.h"

#include <optional>

namespace Vantor {

// The touch area behind all buttons. Turns fingers and mouse into one touch at a time.
class UIClickableZoneJoystick final : public UIElement, public PointerListener {
public:
    Event<> ClickStarted, ClickEnded;
    Event<Vector2> Click; // lifted again on it: pixels

    void SetClicksAllowed(bool areClicksAllowed); // off: a touch under way ends at once

    std::optional<Vector2> HeldAt() const; // pixels; none: no touch, or it has just been lifted

    uint8_t Handles() const override { return PointerDown | PointerClick; }

    void OnPointer(PointerKind kind, PointerEvent& event) override;
    void OnFrame() override;

    static void Describe(Describer<UIClickableZoneJoystick>&) {}

private:
    void End();

    bool _areClicksAllowed = true;
    std::optional<int> _heldPointer;
};

} // namespace Vantor
