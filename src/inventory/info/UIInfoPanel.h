#pragma once

#include "platform/ui/Canvas.h"
#include "ui/root/UIElement.h"
#include "ui/widgets/UIButton.h"

namespace Vantor {

// The base of the weapon and cloth info panels: a window with a close button that springs open over the inventory, in real time.
class UIInfoPanel : public UIElement {
public:
    Event<> CloseClicked;

    void Open();
    void OpenInstantly();
    void CloseWithAnimation();
    void CloseInstantly();

    virtual void EnableInteractivity(bool isEnabled) { _closeButton->SetInteractable(isEnabled); }

    void OnPrepared() override;

    static void Describe(Describer<UIInfoPanel>& type) {
        type.Fields<&UIInfoPanel::_canvasGroup, &UIInfoPanel::_window, &UIInfoPanel::_closeButton>();
    }

protected:
    struct Timing {
        float OpenScale, OpenSeconds, CloseScale, CloseSeconds, FadeOutSeconds;
    };

    explicit UIInfoPanel(const Timing& timing) : _timing(timing) {}

    virtual void OnClosing() {}

private:
    void KillWindowTweens();

    const Timing _timing;
    Ref<AlphaGroup> _canvasGroup;
    Ref<Object> _window;
    Ref<UIButton> _closeButton;
};

} // namespace Vantor
