/*
 * Draws the stick from the state that RawInput holds. OnFrame compares the touch with its own
 * _dragging flag, switches the drag on or off when they differ, and then places the handle and
 * glow. Hiders taken through SetEnabled keep the parts inactive regardless of dragging, while the
 * ring's place depends on the drag and on the position lock.
 */
#include "hud/controls/UIJoystick.h"

#include "core/services/Services.h"
#include "core/utility/DeveloperSwitch.h"
#include "hud/input/RawInput.h"
#include "platform/device/Input.h"
#include "platform/tweens/Movement.h"
#include "ui/developer/DebugMenuService.h"
#include "ui/root/UISystem.h"

namespace Vantor {

void UIJoystickZone::Setup(float angleCenter, float angleWidth, Color color) {
    SetActive(true);
    _image->SetColor(color);
    _image->SetFilled(angleWidth / 360);
    // The fill starts at the image's own top, so the image turns to the sector's first edge. For a
    // width of 60 centred at 90 it turns by 30 - 90 = -60, and the middle by a further -30:
    // together -90, the centre.
    GetObject().SetLocalRotation(FromEuler({0, 0, angleWidth / 2 - angleCenter}));
    _middle->SetLocalRotation(FromEuler({0, 0, -angleWidth / 2}));
}

void UIJoystick::OnStarted() {
    // Read before anything moves the ring, because PlaceBackground returns it here when there is
    // no drag or the position is locked.
    _initialPosition = _background->GetObject().Position();
    SetVisibleImmediately(false);
    DisableZones();
    Services::Get<DebugMenuService>().GetPageGroup(0).AddToggleWidget(
        "LOCK JOYSTICK POSITION", _shouldLockBackgroundPosition, [this](bool isLocked) { SetBackgroundPositionLocked(isLocked); });
}

void UIJoystick::SetDragState(bool isDragging) {
    _dragging = isDragging;
    PlaceBackground();
    _handle->GetObject().SetPosition(_background->GetObject().Position());
    SetVisibleImmediately(isDragging);
}

void UIJoystick::PlaceBackground() {
    bool isAtTouch = _dragging && !_shouldLockBackgroundPosition;
    _background->GetObject().SetPosition(isAtTouch ? CanvasPoint(_rawInput->TouchStartViewport()) : _initialPosition);
}

void UIJoystick::SetBackgroundPositionLocked(bool isLocked) {
    _shouldLockBackgroundPosition = isLocked;
    PlaceBackground();
}

void UIJoystick::OnFrame() {
    if (_dragging != _rawInput->TouchingMovement()) SetDragState(!_dragging);
    if (!_dragging) return;
    Vector2 stick = _rawInput->StickMovement(), start = _rawInput->TouchStartViewport();
    // The difference of two canvas points turns a viewport distance into a world offset, which
    // also fits a ring locked away from the touch.
    Vector3 offset = CanvasPoint(start + _rawInput->StickMovementSquare() * _rawInput->CurrentStickRadius()) - CanvasPoint(start);
    _handle->GetObject().SetPosition(_background->GetObject().Position() + offset); // it stays under the finger
    // A zero stick has no direction, so the glow keeps its last one and fades out through its
    // alpha below.
    if (stick != Vector2()) _glow->GetObject().SetUp({stick.x, stick.y, 0});
    _glow->SetAlpha(stick.Length());
    if (DeveloperSwitch::KeyWentDown(Key::O)) {
        auto& handle = _handle->GetObject().Get<Image>();
        handle.SetColor({1, 0, 0, 1});
        TintTo(handle, {0, 0, 1, 1}, 0.5f);
    }
}

Vector3 UIJoystick::CanvasPoint(Vector2 viewport) {
    return UISystem::GetUICamera().ViewportToWorld({viewport.x, viewport.y, Canvas::PlaneDistance});
}

// Visibility and size

Undo UIJoystick::SetEnabled(bool isEnabled) { return _hiders.TakeIf(!isEnabled); }

void UIJoystick::SetPartsActive(bool areActive) {
    _background->SetActive(areActive);
    _handle->SetActive(areActive);
    if (areActive) // a finger may have come or gone meanwhile
        for (const Ref<AlphaGroup>& group : {_backgroundCanvas, _handleCanvas}) group->SetAlpha(_dragging);
}

void UIJoystick::SetVisibleImmediately(bool isVisible) {
    for (const Ref<AlphaGroup>& group : {_backgroundCanvas, _handleCanvas}) {
        // A fade still running would overwrite the alpha set here.
        KillTweens(*group);
        group->SetActive(isVisible && !_hiders.Any());
        group->SetAlpha(isVisible ? 1 : 0);
    }
}

void UIJoystick::SetVisibleAnimated(bool isVisible) {
    for (const Ref<AlphaGroup>& group : {_backgroundCanvas, _handleCanvas}) {
        group->SetActive(true);
        group->SetAlpha(isVisible ? 0 : 1);
    }
    FadeTo(isVisible ? 1 : 0, 0.2f, TimeKind::Real);
}

void UIJoystick::FadeTo(float alpha, float seconds, TimeKind kind) {
    for (const Ref<AlphaGroup>& group : {_backgroundCanvas, _handleCanvas}) {
        KillTweens(*group);
        Platform::FadeTo(*group, alpha, seconds).On(kind);
    }
}

void UIJoystick::RefreshJoystickAsBig() { SetSize(_bigHeight); }

void UIJoystick::RefreshJoystickAsSmall() { SetSize(1); }

void UIJoystick::SetSize(float scale) { // the handle, which lies in the ring, keeps its size
    _background->GetObject().SetLocalScale(Vector3(scale));
    // Undoes the ring's scale: at 1.2 the handle gets 1 / 1.2, about 0.83, and the product stays
    // 1.
    _handle->GetObject().SetLocalScale(Vector3(1 / scale));
}

void UIJoystick::SetupZone(int index, float angleCenter, float angleWidth, Color color) {
    // An index outside the list, negative ones included, makes at() throw.
    _zones.at(size_t(index))->Setup(angleCenter, angleWidth, color);
}

void UIJoystick::DisableZones() {
    for (const Ref<UIJoystickZone>& zone : _zones) zone->Disable();
}

void UIJoystick::OnDeath() {
    // Cleared so that a finger still down after the revival counts as a new drag in OnFrame.
    _dragging = false;
    // The base's switch must be named in full, because this class's own SetEnabled takes a hider
    // instead.
    Component::SetEnabled(false);
    FadeTo(0, 0.5f, TimeKind::Scaled);
}

void UIJoystick::OnRevive() { Component::SetEnabled(true); }

} // namespace Vantor
