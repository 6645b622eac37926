#pragma once

namespace Vantor {

struct LevelSetup;
class ServiceMakers;

void AddVehicleKinds(); // registers this folder's components and content records
// Adds this folder's services that live as long as the level.
void AddVehicleServices(ServiceMakers& makers, const LevelSetup& level);

} // namespace Vantor
