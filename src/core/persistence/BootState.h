#pragma once

namespace Vantor {

struct SettingsState {
    bool SoundOn = true;
    bool VibrationOn = true;
};

// The settings that are needed before the game state is loaded, saved as "boot_save.dat".
struct BootState {
    Vantor::SettingsState SettingsState;
};

} // namespace Vantor
