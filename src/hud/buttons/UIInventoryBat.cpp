/*
 * Pushes the level or the golden countdown into the badge's widgets, and blinks the countdown by
 * switching the timer on and off from the level clock.
 */
#include "hud/buttons/UIInventoryBat.h"

#include "core/utility/TimeSpanExtensions.h"
#include "platform/base/Text.h"
#include "platform/time/Clock.h"
#include "platform/ui/Rectangle.h"

namespace Vantor {

void UIInventoryBat::SetLevel(int level) { _levelLabel->SetText(Format(_levelLabelFormat, level + 1)); }

void UIInventoryBat::EnableGoldenBat(bool isEnabled) {
    _goldenFx->SetActive(isEnabled);
    if (isEnabled) _goldenFx->Play();
    _levelLabel->SetActive(!isEnabled);
    _goldenTimer->SetActive(isEnabled);
}

void UIInventoryBat::SetGoldenBatTimer(float timeLeftSeconds, float) { _goldenTimer->SetText(GetTimeString(TimeSpan(timeLeftSeconds))); }

void UIInventoryBat::StopGoldenBatBlinking() {
    _blinking = false;
    // Blinking may stop in its hidden step, so the timer is switched back on.
    _goldenTimer->SetEnabled(true);
}

void UIInventoryBat::OnFrame() {
    // With a period of 0.5 s, one step in three is hidden: 0.5 s off, then 1 s on.
    if (_blinking) _goldenTimer->SetEnabled(ToInt(Clock::LevelTime() / _blinkPeriod) % 3 != 0);
}

} // namespace Vantor
