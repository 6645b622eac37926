/*
 * Passes a click on to the subscribers of its own event, then plays the press feedback.
 */
#include "app/settings/UISettingsButton.h"

#include "hud/buttons/PressFeedback.h"

namespace Vantor {

void UISettingsButton::OnPrepared() { _button->Clicked.Subscribe(*this, &UISettingsButton::OnButtonClicked); }

void UISettingsButton::OnButtonClicked() {
    Clicked.Raise();
    PlayPressFeedback();
}

} // namespace Vantor
