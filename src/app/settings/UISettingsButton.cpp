#include "app/settings/UISettingsButton.h"

#include "world/sound/HapticManager.h"
#include "world/sound/SoundService.h"

namespace Vantor {

void UISettingsButton::OnPrepared() { _button->Clicked.Subscribe(*this, &UISettingsButton::OnButtonClicked); }

void UISettingsButton::OnButtonClicked() {
    Clicked.Raise();
    HapticManager::ForceHaptic(Haptic::LightImpact);
    Services::Get<SoundService>().PlayButtonPress();
}

} // namespace Vantor
