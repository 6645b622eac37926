/*
 * Turns an object about its vertical axis by dragging, by inertia after release, or by itself when
 * idle. One value holds the turn of a step: drags write it, and the frame update applies and fades
 * it once the finger is gone.
 */
#include "ui/widgets/UICharacterRotator.h"

#include "platform/device/Window.h"
#include "platform/time/Clock.h"

#include <algorithm>
#include <cmath>

namespace Vantor {

void UICharacterRotator::ResetRotation() {
    StopRotation();
    _currentRotation = 0;
    RotateHero(_startRotation);
}

void UICharacterRotator::RotateHero(float degrees) {
    _currentRotation = std::fmod(_currentRotation + degrees, 360.0f);
    if (_transform) _transform->SetRotation(FromEuler({0, _currentRotation, 0}));
}

void UICharacterRotator::StopRotation() {
    _targetRotation = 0;
    _isDragged = false;
}

void UICharacterRotator::UpdateCurrentRotation() { _currentRotation = ToEuler(_transform->Rotation()).y; }

void UICharacterRotator::OnPointer(PointerKind kind, PointerEvent& event) {
    // Comes before the check below, so that a drag ends even if dragging was disabled midway;
    // otherwise the frame update would stay blocked.
    if (kind == DragEnd) _isDragged = false;
    if (!_canDrag) return;
    if (kind == DragBegin) {
        _isDragged = true;
    } else if (kind == DragEnd) {
        _targetRotation = std::clamp(_targetRotation, -_maxInertiaRotation, _maxInertiaRotation);
    } else if (_isDragged) {
        // A drag of 270 pixels on a screen 1080 wide turns the model by -100 degrees at the
        // default of 400.
        _targetRotation = -_fullScreenRotation * event.Delta.x / Window::Current().PixelSize().x;
        RotateHero(_targetRotation);
    }
}

void UICharacterRotator::OnFrame() {
    constexpr float MinSpeed = 0.01f; // degrees a frame
    if (_isDragged) return;
    if (std::abs(_targetRotation) > MinSpeed) {
        // At the default share a spin of 40 goes on with 36, then 32.4.
        _targetRotation *= 1 - _fadeInertiaMultiplier;
        RotateHero(_targetRotation);
    } else {
        _targetRotation = 0;
        if (_autoRotateHero) RotateHero(_autoRotationSpeed * Clock::RealDelta());
    }
}

} // namespace Vantor
