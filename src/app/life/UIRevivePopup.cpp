/*
 * Passes the clicks of the two buttons on as events, and shows the countdown as a number and a
 * fill.
 */
#include "app/life/UIRevivePopup.h"

#include "hud/announcers/UIAnnouncerUtility.h"
#include "hud/buttons/PressFeedback.h"
#include "platform/base/Text.h"

namespace Vantor {

void UIRevivePopup::OnPrepared() {
    RaiseWithPressFeedback(*_reviveButton, *this, ReviveButtonClick);
    RaiseWithPressFeedback(*_closeButton, *this, CloseButtonClick);
}

void UIRevivePopup::SetTimerState(float secondsRemaining, float progress) {
    _timerLabel->SetText(Format(_timerLabelFormat, secondsRemaining));
    _timerFillImage->SetFilled(progress);
}

Routine UIRevivePopup::SetVisibleRoutine(bool isVisible) {
    // The popup is activated before it fades in and deactivated only after it has faded out, so
    // that both fades can be seen.
    if (isVisible) {
        SetActive(true);
        co_await UIAnnouncerUtility::FadeInRoutine(*_scaleRoot, *_canvasGroup);
    } else {
        co_await UIAnnouncerUtility::FadeOutRoutine(*_canvasGroup);
        SetActive(false);
    }
}

} // namespace Vantor
