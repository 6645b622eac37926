/*
 * Turns a stick vector into the touch events of one simulated finger. Hold sends Began where the
 * finger lands, Moved on each call while the stick is off zero, and Ended once it is back at zero.
 * KeyboardStick makes such a vector from the held keys.
 */
#include "hud/input/StickFinger.h"

#include "core/services/Services.h"
#include "hud/input/RawInput.h"
#include "platform/device/Input.h"
#include "platform/device/Window.h"
#include "platform/ui/Controls.h"
#include "ui/root/UISystem.h"

namespace Vantor {

static constexpr int FingerId = 9; // higher than the id of any real finger

void StickFinger::Hold(Vector2 stick) {
    if (stick != Vector2() && !UISystem::Get<UIClickableZoneJoystick>().AreClicksAllowed()) stick = {};
    if (!_isDown) {
        std::optional<Vector2> place = stick != Vector2() ? Services::Get<RawInput>().FindPlaceForStick() : std::nullopt;
        // A zero stick with the finger up also ends here, so Ended is never sent without a Began
        // before it.
        if (!place) return;
        _start = *place;
        Input::Put({FingerId, _start, TouchPhase::Began});
    }
    _isDown = stick != Vector2();
    if (_isDown)
        _at = _start +
              // Overshoots to reach full deflection.
              stick * (Services::Get<RawInput>().CurrentStickRadius() * Window::Current().PixelSize().x * 1.05f);
    // On release _at still holds the last moved place, so the finger lifts where it was.
    Input::Put({FingerId, _at, _isDown ? TouchPhase::Moved : TouchPhase::Ended});
}

Vector2 KeyboardStick() {
    if (TextField::AnyFocused()) return {};
    auto isHeld = [](Key arrow, Key letter) { return float(Input::IsKeyHeld(arrow) || Input::IsKeyHeld(letter)); };
    // Opposite keys cancel out. Right and Up give (1, 1), which becomes about (0.71, 0.71), so
    // diagonals are no stronger than straight pushes.
    return Normalize(Vector2(isHeld(Key::Right, Key::D) - isHeld(Key::Left, Key::A), isHeld(Key::Up, Key::W) - isHeld(Key::Down, Key::S)));
}

} // namespace Vantor
