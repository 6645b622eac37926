#pragma once

#include "platform/ui/Canvas.h"
#include "ui/root/UIElement.h"
#include "ui/widgets/UIButton.h"

namespace Vantor {

// What the weapon and the cloth info panel share: a window that springs open over the inventory, on real time, and its close button.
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
