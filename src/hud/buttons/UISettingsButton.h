/*
 * A thin HUD wrapper around one button: it passes presses on as an event, and what happens then is
 * up to the subscribers of Clicked.
 */
#pragma once

#include "hud/switcher/IFadingHudElement.h"
#include "platform/ui/Rectangle.h"
#include "ui/root/IBannerAreaHandler.h"
#include "ui/widgets/UIButton.h"

namespace Vantor {

// The HUD's button that opens the settings.
class UISettingsButton final : public FadingHudElement, public IBannerAreaHandler {
public:
    Event<> Clicked;

    void OnPrepared() override;

    static void Describe(Describer<UISettingsButton>& type) { type.Base<FadingHudElement>().Fields<&UISettingsButton::_button>(); }

private:
    Ref<UIButton> _button;
};

} // namespace Vantor
