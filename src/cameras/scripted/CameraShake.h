#pragma once

#include "core/Core.h"
#include "platform/scene/Object.h"
#include "platform/tweens/Tween.h"

namespace Vantor {

struct CameraShakeParameters {
    enum class Type {
        Kill,
        KillWeak,
        Death,
        Boss,
        HitShake,
        HitShakeWeak,
        BeingHitShake,
        CarHitHumanShake,
        CarHitMedium,
        CarHitLight,
        BanditDeath
    };

    Type MyType = Type::Kill;
    float RotationTime = 0.3f, RotationStrength = 2; // seconds; degrees
    int RotationVibrato = 15; // swings a second
    float RotationReturnTime = 0.1f;
    bool WithPositionShake = false;
    float PositionTime = 0.3f, PositionStrength = 0.1f; // seconds; m
    int PositionVibrato = 15;
    float PositionReturnTime = 0.1f;
};

struct CameraShakeConfig {
    std::vector<CameraShakeParameters> ShakeParameters; // types without an entry do not shake
};

// Shakes the camera through its own root in the rig.
class CameraShake {
public:
    explicit CameraShake(Object& shakeRoot) : _cameraTransform(shakeRoot) {}

    void ShakeCamera(CameraShakeParameters::Type type); // replaces a running shake

    void SetEnabled(bool isEnabled) { _enabled = isEnabled; }

private:
    Ref<Object> _cameraTransform;
    Tween _sequence;
    bool _enabled = true;
};

} // namespace Vantor
