#pragma once

#include "cameras/rig/CameraMover.h"
#include "units/model/Unit.h"
#include "world/sound/HapticManager.h"

#include <optional>

namespace Vantor {

// A health listener that vibrates the phone and shakes the camera on damage.
struct DamageFeedback {
    Haptic HapticType = Haptic::LightImpact;
    std::optional<CameraShakeParameters::Type> CameraShakeType{}; // empty: no shake

    void operator()(const HealthChangedContext& change) const {
        if (change.Delta >= 0) return;
        HapticManager::ForceHaptic(HapticType);
        if (CameraShakeType) Services::Get<CameraMover>().ShakeCamera(*CameraShakeType);
    }
};

} // namespace Vantor
