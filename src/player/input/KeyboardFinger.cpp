/*
 * Turns held keys into touch events for one simulated finger, which begins at a fixed place, moves
 * while a direction is held and ends on release.
 */
#include "player/input/KeyboardFinger.h"

#include "platform/device/Input.h"
#include "platform/device/Window.h"
#include "platform/ui/Controls.h"

namespace Vantor {

static constexpr int FingerId = 9; // no hand has so many on the screen
static constexpr Vector2 Start{0.16f, 0.28f}; // of the screen: where no button lies

static Vector2 HeldDirection() {
    if (TextField::AnyFocused()) return {};
    auto isHeld = [](Key arrow, Key letter) { return float(Input::IsKeyHeld(arrow) || Input::IsKeyHeld(letter)); };
    // Opposite keys cancel out; Right and Up give (1, 1), shortened to about (0.71, 0.71), so
    // diagonals push no further.
    return Normalize(Vector2(isHeld(Key::Right, Key::D) - isHeld(Key::Left, Key::A), isHeld(Key::Up, Key::W) - isHeld(Key::Down, Key::S)));
}

void KeyboardFinger::Update(float stickRadius) {
    Vector2 direction = HeldDirection();
    bool wasDown = _isDown;
    _isDown = direction != Vector2();
    // The frame of the release must pass, or Ended would never be sent.
    if (!_isDown && !wasDown) return;

    Vector2 screen = Window::Current().PixelSize(), start = Start * screen;
    if (!wasDown) Input::Put({FingerId, start, TouchPhase::Began});
    if (_isDown) _at = start + direction * (stickRadius * screen.x * 1.05f); // a full stick
    Input::Put({FingerId, _at, _isDown ? TouchPhase::Moved : TouchPhase::Ended});
}

} // namespace Vantor
