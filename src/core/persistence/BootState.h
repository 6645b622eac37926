#pragma once

namespace Vantor {

struct SettingsState {
    bool SoundOn = true;
    bool VibrationOn = true;
};

// What must be known before the game's own state, whole in "boot_save.dat".
struct BootState {
    Vantor::SettingsState SettingsState;
};

} // namespace Vantor
