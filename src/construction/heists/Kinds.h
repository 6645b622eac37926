#pragma once

#include "core/services/ServiceMakers.h"

namespace Vantor {

// Heist buildings and the player's home.
void AddHouseKinds();
void AddHouseServices(ServiceMakers& makers);

} // namespace Vantor
