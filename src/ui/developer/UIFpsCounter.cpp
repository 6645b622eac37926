/*
 * Shows two frame rate averages, or for a while a message in their place.
 */
#include "ui/developer/UIFpsCounter.h"

#include "platform/base/Text.h"
#include "platform/time/Clock.h"
#include "platform/ui/Rectangle.h"

namespace Vantor {

void UIFpsCounter::ShowNewData(std::string_view data) {
    _text->SetText(data);
    _shownAsData = true;
    _ticks = 10;
}

void UIFpsCounter::OnEnabled() {
    _shortFpsCounter = FpsCounter(ShortFrames);
    _longFpsCounter = FpsCounter(LongFrames);
}

void UIFpsCounter::OnFrame() {
    if (_shownAsData) {
        // From 10, the count reaches -1 on the 11th frame; the averages return on the next,
        // without the times of these frames.
        _shownAsData = --_ticks >= 0;
        return;
    }
    _shortFpsCounter.Update(Clock::RealDelta());
    _longFpsCounter.Update(Clock::RealDelta());
    _text->SetText(Format("{0:##}({1})", _shortFpsCounter.Average(), _longFpsCounter.Average()));
}

} // namespace Vantor
