#pragma once

#include "platform/tweens/Tween.h"
#include "platform/ui/Canvas.h"
#include "ui/root/UIElement.h"

namespace Vantor {

// Warns that a camera has raised the alarm. It fades out by itself.
class UIHeistWarning final : public UIElement {
public:
    void Appear();
    void Disappear();

    void OnCreated() override { SetActive(false); }

    static void Describe(Describer<UIHeistWarning>& type) { type.Fields<&UIHeistWarning::_canvasGroup>(); }

private:
    Ref<AlphaGroup> _canvasGroup;
    Tween _leaving;
    bool _isShowed = false;
};

} // namespace Vantor
