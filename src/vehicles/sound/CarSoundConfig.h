#pragma once

#include "world/sound/SoundConfig.h"

namespace Vantor {

// The engine, horn and tyre sounds of a car model.
struct CarSoundConfig {
    struct SoundSettingsPerGear {
        float PitchMin = 1, PitchMax = 1; // at the gear's lowest and highest speed
        SoundData Sound;
    };

    std::string Id;
    SoundData CarStartEngine, IdleSound;
    SoundList HonkSounds; // each car keeps one of them
    std::vector<SoundSettingsPerGear> SoundsPerGear;
    SoundData DriftSound;
};

void Check(const CarSoundConfig& config, Problems& problems);

} // namespace Vantor
