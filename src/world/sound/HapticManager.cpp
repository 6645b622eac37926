/*
 * Plays at most one vibration per frame and adds a debug switch for it.
 */
#include "world/sound/HapticManager.h"

#include "core/services/Services.h"
#include "ui/developer/DebugMenuService.h"

namespace Vantor {

void HapticManager::OnStart() {
    Services::Get<DebugMenuService>().GetPageGroup(0).AddToggleWidget("HAPTIC", _isEnabled, SetEnabled);
    ForceHaptic(Haptic::LightImpact);
}

void HapticManager::ForceHaptic(Haptic preset) {
    // Later calls stop here until OnUpdate sets the flag again.
    if (!std::exchange(_isAvailable, false)) return;
    if (_isEnabled) PlayHaptic(preset);
}

} // namespace Vantor
