#pragma once

namespace Vantor {

class GameplayServicesInitter;
class ServiceMakers;

void AddVehicleKinds(); // the components and records of vehicles/
void AddVehicleServices(ServiceMakers& makers, GameplayServicesInitter& level); // those that live as long as the level

} // namespace Vantor
