#pragma once

#include "core/Core.h"
#include "platform/ui/Pointer.h"

namespace Vantor {

// Lets a finger turn what a preview shows: it lies on the picture, and the thing spins on for a moment when it is let go.
class UICharacterRotator final : public Component, public PointerListener {
public:
    void SetTransform(Object& turned);

    uint8_t Handles() const override { return DragBegin | DragMove | DragEnd; }

    void OnPointer(PointerKind kind, PointerEvent& event) override;
    void OnFrame() override;

    static void Describe(Describer<UICharacterRotator>& type) {
        type.Fields<&UICharacterRotator::_startRotation, &UICharacterRotator::_fullScreenRotation, &UICharacterRotator::_maxInertiaRotation,
            &UICharacterRotator::_fadeInertiaMultiplier>();
    }

private:
    void RotateHero(float degrees);

    float _startRotation = 180, _fullScreenRotation = 400; // degrees; for a drag over the whole screen
    float _maxInertiaRotation = 40, _fadeInertiaMultiplier = 0.1f; // degrees a frame; the share that is lost each frame

    Ref<Object> _transform;
    float _currentRotation = 0, _targetRotation = 0; // degrees; those of the next frame
    bool _isDragged = false;
};

} // namespace Vantor
