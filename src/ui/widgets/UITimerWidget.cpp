/*
 * Builds the label's text anew at each tick of the timer it is subscribed to.
 */
#include "ui/widgets/UITimerWidget.h"

#include "core/utility/PairTimeFormatter.h"

namespace Vantor {

std::string UITimerWidget::DefaultTimeFormat(TimeSpan time) {
    return PairTimeFormatter::Format(time, PairTimeFormatFlags::AppendZeroSecondaryValue);
}

void UITimerWidget::SetTimer(LocalTimer& timer, std::string prefix, std::string postfix, TimeFormat format) {
    // Without this, a replaced timer would go on refreshing the label.
    if (_timer) _timer->Ticked.Unsubscribe(*this);
    _timer = timer;
    _prefix = std::move(prefix);
    _postfix = std::move(postfix);
    // An empty format falls back to the default.
    _timeFormat = format ? std::move(format) : DefaultTimeFormat;
    timer.Ticked.Subscribe(*this, &UITimerWidget::Refresh);
    // Shows the time before the first tick.
    Refresh();
}

void UITimerWidget::Refresh() { _timerText->SetText(_prefix + _timeFormat(_timer->RemainsTime()) + _postfix); }

} // namespace Vantor
