#pragma once

namespace Vantor {

class GameplayServicesInitter;
class ServiceMakers;

void AddVehicleKinds(); // registers this folder's components and content records
// Adds this folder's services that live as long as the level.
void AddVehicleServices(ServiceMakers& makers, GameplayServicesInitter& level);

} // namespace Vantor
