#include "hud/buttons/PressFeedback.h"

#include "world/sound/HapticManager.h"
#include "world/sound/SoundService.h"

namespace Vantor {

void PlayPressFeedback() {
    HapticManager::ForceHaptic(Haptic::LightImpact);
    Services::Get<SoundService>().PlayButtonPress();
}

} // namespace Vantor
