#pragma once

#include "city_life/citizens/CitizenConfig.h"
#include "city_life/passengers/TaxiPassengerConfig.h"
#include "core/utility/Reward.h"

#include <vector>

namespace Vantor {

// The settings of the city's people and traffic.
struct NpcConfig {
    Vantor::CitizenConfig CitizenConfig;
    Vantor::TaxiPassengerConfig TaxiPassengerConfig;
    std::vector<Reward> CitizenKillRewards;
};

void Check(const NpcConfig& config, Problems& problems);

} // namespace Vantor
