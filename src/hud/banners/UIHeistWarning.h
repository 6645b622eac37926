#pragma once

#include "platform/time/Tween.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Graphic.h"
#include "ui/root/UIElement.h"

#include <string_view>

namespace Vantor {

// Warns that an alarm has gone off, and later says that the thief was caught. It fades out by itself.
class UIHeistWarning final : public UIElement {
public:
    void Appear(std::string_view title, std::string_view reason);
    void Disappear();

    void Stay() { _leaving.Kill(); } // until Disappear

    bool IsShowed() const { return _isShowed; }

    void OnCreated() override { SetActive(false); }

    static void Describe(Describer<UIHeistWarning>& type) {
        type.Fields<&UIHeistWarning::_canvasGroup, &UIHeistWarning::_title, &UIHeistWarning::_reason>();
    }

private:
    Ref<AlphaGroup> _canvasGroup;
    Ref<Label> _title, _reason;
    Tween _leaving;
    bool _isShowed = false;
};

} // namespace Vantor
