#include "world/sound/HapticManager.h"

#include "core/services/ServiceMakers.h"

namespace Vantor {

void HapticManager::OnStart() {
    NotYet("DebugMenuService"); // "HAPTIC"
    ForceHaptic(Haptic::LightImpact);
}

void HapticManager::ForceHaptic(Haptic preset) {
    if (!std::exchange(_isAvailable, false)) return;
    if (_isEnabled) PlayHaptic(preset);
}

} // namespace Vantor
