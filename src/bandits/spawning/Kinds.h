#pragma once

namespace Vantor {

class ServiceMakers;

void AddBanditSpawningKinds(); // those of spawning/ and battle_areas/
void AddBanditSpawningServices(ServiceMakers& makers);

} // namespace Vantor
