#pragma once

namespace Vantor {

class ServiceMakers;

void AddBanditSpawningKinds(); // of spawning/ and battle_areas/
void AddBanditSpawningServices(ServiceMakers& makers);

} // namespace Vantor
