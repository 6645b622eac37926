/*
 * Plays the vibration and click of a press, and forwards button clicks to a view's event.
 */
#include "hud/buttons/PressFeedback.h"

#include "platform/ui/Controls.h"
#include "world/sound/HapticManager.h"
#include "world/sound/SoundService.h"

namespace Vantor {

void PlayPressFeedback() {
    HapticManager::ForceHaptic(Haptic::LightImpact);
    Services::Get<SoundService>().PlayButtonPress();
}

void RaiseWithPressFeedback(Button& button, Owner& view, Event<>& event) {
    // The event is held by reference, so it must live as long as the subscription.
    button.Clicked.Subscribe(view, [&event] {
        event.Raise();
        PlayPressFeedback();
    });
}

} // namespace Vantor
