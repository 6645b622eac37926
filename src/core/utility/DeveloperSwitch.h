#pragma once

#include "core/Core.h"
#include "platform/device/Input.h"

namespace Vantor {

// The option --developer. It turns on the developer menu, the game's own log lines and the keys for testing.
struct DeveloperSwitch {
    static bool IsOn();
    static void SetOn(bool isOn);

    // Keys for testing. They are silent while the switch is off, and while the player types into a text field.
    static bool KeyWentDown(Key key);
    static bool IsKeyHeld(Key key);
};

} // namespace Vantor
