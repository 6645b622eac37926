#pragma once

#include "core/Core.h"
#include "platform/ui/Pointer.h"

namespace Vantor {

// Turns a preview's model while a finger drags across it. The model spins on for a moment after release.
class UICharacterRotator final : public Component, public PointerListener {
public:
    void SetTransform(Object& turned) { _transform = turned; }

    void ResetRotation(); // to the start yaw, at rest
    void RotateHero(float degrees);
    void StopRotation();

    void PushInertial(float push) { _targetRotation += push; } // degrees a frame

    void UpdateCurrentRotation(); // takes over the yaw that the object has now; not used in this city

    // Whether drags are accepted; a spin goes on either way.
    void Enable() { _canDrag = true; }

    void Disable() { _canDrag = false; }

    uint8_t Handles() const override { return DragBegin | DragMove | DragEnd; }

    void OnPointer(PointerKind kind, PointerEvent& event) override;

    void OnEnabled() override { ResetRotation(); }

    void OnFrame() override;

    static void Describe(Describer<UICharacterRotator>& type) {
        using R = UICharacterRotator;
        type.Fields<&R::_startRotation, &R::_fullScreenRotation, &R::_maxInertiaRotation, &R::_fadeInertiaMultiplier, &R::_autoRotateHero,
            &R::_autoRotationSpeed, &R::_canDrag>();
    }

private:
    float _startRotation = 180, _fullScreenRotation = 400; // degrees; for a drag over the whole screen
    float _maxInertiaRotation = 40, _fadeInertiaMultiplier = 0.1f; // degrees a frame; the share that is lost each frame
    bool _autoRotateHero = false; // turns by itself when idle
    float _autoRotationSpeed = 0; // degrees a second
    bool _canDrag = true;

    Ref<Object> _transform;
    float _currentRotation = 0, _targetRotation = 0; // degrees: the yaw; the turn of the next frame
    bool _isDragged = false;
};

} // namespace Vantor
