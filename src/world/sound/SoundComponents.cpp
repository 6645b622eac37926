/*
 * Subscribes to the button on the same object and turns each click into one of three sounds.
 */
#include "world/sound/SoundComponents.h"

namespace Vantor {

void UISoundOnClick::OnStarted() {
    GetObject().Get<UIButton>().Clicked.Subscribe(*this, [this] {
        // Looked up at each click, so the button keeps no reference to a service that has ended.
        auto* sounds = Services::TryGet<SoundService>();
        if (!sounds) return; // between two levels
        switch (_type) {
        case SoundType::Normal: return sounds->PlayButtonPress();
        case SoundType::Upgrade: return sounds->PlayUpgradeWeapon();
        case SoundType::DailyComplete: return sounds->PlayDailyComplete();
        }
    });
}

} // namespace Vantor
