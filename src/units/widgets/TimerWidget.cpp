/*
 * Shows a countdown that reads the clock anew after each wait, so late frames don't add up to a
 * drift.
 */
#include "units/widgets/TimerWidget.h"

#include "core/utility/Fading.h"
#include "platform/base/Text.h"
#include "platform/time/Clock.h"

namespace Vantor {

std::string TimerWidget::TimeText(float seconds) {
    int whole = ToInt(seconds);
    // 75 whole seconds give 1 and 15, so "01:15". Minutes don't roll over into hours: 3700 gives
    // "61:40".
    return Format("{0:00}:{1:00}", whole / 60, whole % 60);
}

void TimerWidget::StartTimer(float seconds) {
    Appear();
    SetText(TimeText(seconds));
    StartRoutine(Countdown(seconds));
}

Routine TimerWidget::Countdown(float seconds) {
    for (double end = Clock::Time() + seconds; Clock::Time() < end;) {
        co_await Seconds(1);
        // For 2.5 seconds the third wait ends past the end; the maximum then shows zero instead of
        // a negative time.
        SetText(TimeText(static_cast<float>(std::max(0.0, end - Clock::Time()))));
    }
    Disappear();
}

void TimerWidget::Appear() {
    SetActive(true);
    SetVisibility(GetObject(), 0);
    FadeTo(GetObject(), 1, _appearTime);
}

void TimerWidget::Disappear() { FadeAway(*this, _disappearTime); }

} // namespace Vantor
