#pragma once

#include "city_life/driving/DrivingConfigs.h"
#include "world/sound/SoundConfig.h"

#include <string>

namespace Vantor {

struct CompetitiveRaceConfig {
    float MaxDistanceToCar = 15; // m from the player at which a released rival's car is removed
    Vantor::CarFsmControllerConfig CarFsmControllerConfig;
    SoundData CountSound, GoSound; // with each number of the countdown, and with its last word
};

// A race as a quest step, or as a one-time segment.
struct CompetitiveRaceLocalQuestConfig {
    std::string Id;
    std::string TrackId;
};

struct WaitForRacingConfig {};

} // namespace Vantor
