#pragma once

#include "core/time/FpsCounter.h"
#include "platform/ui/Graphic.h"
#include "ui/root/IBannerAreaHandler.h"
#include "ui/root/UIElement.h"

namespace Vantor {

// Shows a short and a long average of the frame rate. It is off until the developer menu switches it on.
class UIFpsCounter final : public UIElement, public IBannerAreaHandler {
public:
    void ShowNewData(std::string_view data); // replaces the frame rate for 11 frames; not used in this city

    void OnStarted() override { SetActive(false); }

    void OnEnabled() override;
    void OnFrame() override;

    static void Describe(Describer<UIFpsCounter>& type) { type.Fields<&UIFpsCounter::_text>(); }

private:
    static constexpr int ShortFrames = 5, LongFrames = 150;

    Ref<Label> _text;
    FpsCounter _shortFpsCounter{ShortFrames}, _longFpsCounter{LongFrames};
    bool _shownAsData = false;
    int _ticks = 0; // frames that the message stays
};

} // namespace Vantor
