#include "ui/widgets/UICharacterRotator.h"

#include "platform/device/Window.h"

#include <algorithm>
#include <cmath>

namespace Vantor {

void UICharacterRotator::SetTransform(Object& turned) {
    _transform = turned;
    _isDragged = false;
    _currentRotation = _targetRotation = 0;
    RotateHero(_startRotation);
}

void UICharacterRotator::RotateHero(float degrees) {
    _currentRotation = std::fmod(_currentRotation + degrees, 360.0f);
    if (_transform) _transform->SetRotation(FromEuler({0, _currentRotation, 0}));
}

void UICharacterRotator::OnPointer(PointerKind kind, PointerEvent& event) {
    _isDragged = kind != DragEnd;
    if (kind == DragMove) {
        _targetRotation = -_fullScreenRotation * event.Delta.x / Window::Current().PixelSize().x;
        RotateHero(_targetRotation);
    } else if (kind == DragEnd) {
        _targetRotation = std::clamp(_targetRotation, -_maxInertiaRotation, _maxInertiaRotation);
    }
}

void UICharacterRotator::OnFrame() {
    constexpr float Least = 0.01f; // degrees
    if (_isDragged || std::abs(_targetRotation) < Least) return;
    _targetRotation *= 1 - _fadeInertiaMultiplier;
    RotateHero(_targetRotation);
}

} // namespace Vantor
