/*
 * Turns touches and keys into one stick value per frame. Click events mark the start and end of a
 * touch, and each update measures the drag from the start or takes the keys instead, which have
 * priority. Positions are held in screen widths on both axes and converted when a caller wants
 * screen heights.
 */
#include "hud/input/RawInput.h"

#include "core/geometry/VectorExtensions.h"
#include "core/utility/DeveloperSwitch.h"
#include "platform/device/Window.h"
#include "ui/root/UISystem.h"
#include "ui/widgets/TouchPlace.h"

namespace Vantor {

void RawInput::OnStart() {
    _clickableZoneJoystick = UISystem::Get<UIClickableZoneJoystick>();
    _clickableZoneJoystick->ClickStarted.Subscribe(*this, &RawInput::OnClickStart);
    _clickableZoneJoystick->ClickEnded.Subscribe(*this, &RawInput::OnClickEnd);
}

void RawInput::OnClickStart() {
    _touching = true;
    _startPosition = GetViewportPosition();
    // Compared in screen heights, after conversion. It is decided once per touch, so a drag across
    // the border doesn't change its role.
    _upperPart = TouchStartViewport().y > Height;
}

// Several places are tried, because a widget over the world may cover any one of them.
std::optional<Vector2> RawInput::FindPlaceForStick() const {
    for (Vector2 share : {Vector2(0.16f, 0.28f), Vector2(0.34f, 0.22f), Vector2(0.68f, 0.22f)}) {
        Vector2 place = share * Window::Current().PixelSize();
        if (IsOnTop(_clickableZoneJoystick->GetObject(), place)) return place;
    }
    return std::nullopt;
}

void RawInput::OnClickEnd() { _touching = _upperPart = false; }

// Keys move the stick at once. Their simulated finger, which other input code sees, follows a frame later.
void RawInput::OnUpdate() {
    if (DeveloperSwitch::KeyWentDown(Key::J)) _isTouchLatched = true;
    Vector2 keys = KeyboardStick();
    // Keys obey the same limits as a finger: they count for nothing while clicks are barred or the
    // places for the stick are covered.
    if (keys != Vector2() && !(_clickableZoneJoystick->AreClicksAllowed() && CanSteer())) keys = {};
    // Asked before Hold updates the finger. In the frame in which the keys are released it is
    // still down, and without this its touch would be read as a drag.
    bool isSteeredByKeys = keys != Vector2() || _keyboardFinger.IsDown();
    _keyboardFinger.Hold(keys);
    // Both are needed: without a held point the position reads as zero, and the drag would point
    // towards the origin.
    bool isHeld = _touching && _clickableZoneJoystick->HeldAt();
    if (isSteeredByKeys)
        _stick = keys;
    else
        _stick = isHeld ? ClampLength(GetViewportPosition() - _startPosition, 0, CurrentStickRadius()) : Vector2();
}

Vector2 RawInput::GetViewportPosition() const {
    std::optional<Vector2> pixels = _clickableZoneJoystick->HeldAt();
    return pixels ? ToViewport(*pixels) : Vector2();
}

Vector2 RawInput::ToViewport(Vector2 pixels) const {
    GameplayCameraWrapper& camera = _mainCameraService->GameplayCamera();
    Vector2 place = camera.ScreenToViewportPoint(pixels);
    // Dividing by the aspect puts y in screen widths, so equal drags count equally in both
    // directions. At an aspect of 2, the top edge is at 0.5.
    return {place.x, place.y / camera.Aspect()};
}

Vector2 RawInput::ToSquare(Vector2 proportional) const {
    return {proportional.x, proportional.y * _mainCameraService->GameplayCamera().Aspect()};
}

} // namespace Vantor
