#pragma once

#include "core/Core.h"
#include "platform/view/Renderers.h"

namespace Vantor {

// Counts down in the world, second by second. Not used in this city.
class TimerWidget final : public Component {
public:
    void StartTimer(float seconds);

    void StopTimer() { StopRoutines(); } // the text stays visible

    void Appear();
    void Disappear();

    void SetText(std::string text) { _text->Text = std::move(text); }

    static std::string TimeText(float seconds); // such as "01:15"

    void OnCreated() override { SetActive(false); }

    static void Describe(Describer<TimerWidget>& type) {
        type.Fields<&TimerWidget::_text, &TimerWidget::_appearTime, &TimerWidget::_disappearTime>();
    }

private:
    Routine Countdown(float seconds);

    Ref<WorldText> _text;
    float _appearTime = 0.5f, _disappearTime = 0.5f; // s
};

} // namespace Vantor
