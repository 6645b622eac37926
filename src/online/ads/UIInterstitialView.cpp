#include "online/ads/UIInterstitialView.h"

#include "core/utility/StringConstants.h"
#include "economy/rewards/ResourceAssets.h"
#include "platform/device/Input.h"
#include "platform/time/Clock.h"

namespace Vantor {

Routine UIInterstitialView::Show(std::optional<ResourceAmount> reward) {
    constexpr float duration = 4.5f, untouched = 1; // seconds of game time
    SetActive(true);
    _rewardIcon->SetActive(reward.has_value());
    _rewardCount->SetActive(reward.has_value());
    if (reward) {
        _rewardIcon->SetSprite(Content::Only<ResourceAssets>().TypeBindings.Get(reward->Type).WhiteOutlineSprite);
        _rewardCount->SetText(Format("+{0}", reward->Amount));
    }
    // An ad that opens under a finger, or between two touches, would end a drag or be closed by accident.
    for (float left = duration, idle = 0; left > 0 || idle < untouched; co_await NextFrame()) {
        idle = Platform::Input::Pointers().empty() ? idle + Clock::Delta() : 0;
        left = std::max(left - Clock::Delta(), 0.0f);
        _text->SetText(left > 0 ? Format(StringConstants::AdIn, int(RoundEven(left))) : "AD SOON");
        _fill->SetFilled(Clamp01(left / duration));
    }
    Hide();
}

} // namespace Vantor
