/*
 * Draws a 4.5-second countdown, with the reward if there is one, and hides itself at the end.
 */
#include "online/ads/UIInterstitialView.h"

#include "core/utility/StringConstants.h"
#include "hud/feedback/ResourceAssets.h"
#include "platform/time/Clock.h"

namespace Vantor {

Routine UIInterstitialView::Show(std::optional<ResourceAmount> reward) {
    constexpr float duration = 4.5f; // seconds of game time
    SetActive(true);
    _rewardIcon->SetActive(reward.has_value());
    _rewardCount->SetActive(reward.has_value());
    if (reward) {
        _rewardIcon->SetSprite(Content::Only<ResourceAssets>().TypeBindings.Get(reward->Type).WhiteOutlineSprite);
        _rewardCount->SetText(Format("+{0}", reward->Amount));
    }
    // The last pass may leave a little less than zero, such as -0.01, so the fill is clamped; one
    // more frame passes before the view hides.
    for (float left = duration; left > 0; co_await NextFrame()) {
        left -= Clock::Delta();
        _text->SetText(Format(StringConstants::AdIn, int(RoundEven(left))));
        _fill->SetFilled(Clamp01(left / duration));
    }
    Hide();
}

} // namespace Vantor
