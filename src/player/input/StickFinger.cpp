/*
 * Plays a given stick deflection as touches of one simulated finger, and reads such a deflection
 * from the keyboard. Hold needs a call with zero to end the touch.
 */
#include "player/input/StickFinger.h"

#include "core/services/Services.h"
#include "platform/device/Input.h"
#include "platform/device/Window.h"
#include "platform/ui/Controls.h"
#include "player/input/RawInput.h"

namespace Vantor {

static constexpr int FingerId = 9; // no hand has so many on the screen

Vector2 StickFinger::StartPlace() { return Vector2(0.16f, 0.28f) * Window::Current().PixelSize(); } // where no button lies

void StickFinger::Hold(Vector2 stick) {
    bool wasDown = _isDown;
    _isDown = stick != Vector2();
    if (!_isDown && !wasDown) return;

    Vector2 start = StartPlace();
    // Began goes out at the resting place before Moved in the same call, because RawInput measures
    // the deflection from where a touch begins.
    if (!wasDown) Input::Put({FingerId, start, TouchPhase::Began});
    if (_isDown)
        _at =
            start + stick * (Services::Get<RawInput>().CurrentStickRadius() * Window::Current().PixelSize().x * 1.05f); // surely a full one
    // On release _at still holds the last dragged place, so the finger lifts there instead of
    // jumping back.
    Input::Put({FingerId, _at, _isDown ? TouchPhase::Moved : TouchPhase::Ended});
}

Vector2 KeyboardStick() {
    if (TextField::AnyFocused()) return {};
    auto isHeld = [](Key arrow, Key letter) { return float(Input::IsKeyHeld(arrow) || Input::IsKeyHeld(letter)); };
    return Normalize(Vector2(isHeld(Key::Right, Key::D) - isHeld(Key::Left, Key::A), isHeld(Key::Up, Key::W) - isHeld(Key::Down, Key::S)));
}

} // namespace Vantor
