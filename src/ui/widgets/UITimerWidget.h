/*
 * The overloads differ in the place of the string: after the timer it is a postfix, before it a
 * prefix. The short ones forward to the four-argument SetTimer, which stores the timer and the
 * format before the label is first refreshed.
 */
#pragma once

#include "core/time/LocalTimer.h"
#include "platform/ui/Graphic.h"

#include <functional>
#include <string>

namespace Vantor {

using TimeFormat = Function<std::string(TimeSpan)>;

// Shows a timer's remaining time between a prefix and a postfix. Not used in this city.
class UITimerWidget final : public Component {
public:
    static std::string DefaultTimeFormat(TimeSpan time); // "3h 0min"

    void SetTimer(LocalTimer& timer, std::string prefix, std::string postfix, TimeFormat format = DefaultTimeFormat);

    void SetTimer(LocalTimer& timer, std::string postfix) { SetTimer(timer, {}, std::move(postfix)); }

    void SetTimer(std::string prefix, LocalTimer& timer) { SetTimer(timer, std::move(prefix), {}); }

    void SetTimer(LocalTimer& timer, TimeFormat format = DefaultTimeFormat) { SetTimer(timer, {}, {}, std::move(format)); }

    void Show() { _timerText->SetActive(true); }

    // Deactivates the label but keeps the subscription, so Refresh still runs at each tick.
    void Hide() { _timerText->SetActive(false); }

    static void Describe(Describer<UITimerWidget>& type) { type.Fields<&UITimerWidget::_timerText>(); }

private:
    void Refresh();

    Ref<Label> _timerText;
    Ref<LocalTimer> _timer;
    std::string _prefix, _postfix;
    TimeFormat _timeFormat;
};

} // namespace Vantor
