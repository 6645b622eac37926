/*
 * Holds one switch for the whole program and lets test keys through only while it is on and no
 * text field has the focus.
 */
#include "core/utility/DeveloperSwitch.h"

#include "platform/base/Reset.h"
#include "platform/ui/Controls.h"

namespace Vantor {

static bool isDeveloperSwitchOn = false;

bool DeveloperSwitch::IsOn() { return isDeveloperSwitchOn; }

void DeveloperSwitch::SetOn(bool isOn) {
    // A static initialiser runs once, so repeated calls register one reset.
    [[maybe_unused]] static const bool isResetAfterTests = (OnReset([] { isDeveloperSwitchOn = false; }), true);
    isDeveloperSwitchOn = isOn;
}

bool DeveloperSwitch::KeyWentDown(Key key) { return IsOn() && !TextField::AnyFocused() && Input::KeyWentDown(key); }

bool DeveloperSwitch::IsKeyHeld(Key key) { return IsOn() && !TextField::AnyFocused() && Input::IsKeyHeld(key); }

} // namespace Vantor
