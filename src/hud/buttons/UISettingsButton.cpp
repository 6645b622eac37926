/*
 * Forwards presses of the inner button to Clicked, with press feedback.
 */
#include "hud/buttons/UISettingsButton.h"

#include "hud/buttons/PressFeedback.h"

namespace Vantor {

void UISettingsButton::OnPrepared() { RaiseWithPressFeedback(*_button, *this, Clicked); }

} // namespace Vantor
