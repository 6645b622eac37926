#pragma once

#include "cameras/rig/CameraMover.h"
#include "units/model/Unit.h"
#include "world/sound/HapticManager.h"

#include <optional>

namespace Vantor {

// Listens to a unit's health: its losses are felt in the hand, and shake the camera.
struct DamageFeedback {
    Haptic HapticType = Haptic::LightImpact;
    std::optional<CameraShakeParameters::Type> CameraShakeType{}; // none: it stands still

    void operator()(const HealthChangedContext& change) const {
        if (change.Delta >= 0) return;
        HapticManager::ForceHaptic(HapticType);
        if (CameraShakeType) Services::Get<CameraMover>().ShakeCamera(*CameraShakeType);
    }
};

} // namespace Vantor
