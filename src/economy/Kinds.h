#pragma once

namespace Vantor {

class GameplayServicesInitter;
class ServiceMakers;

void AddEconomyKinds(); // the components and records of economy/
void AddEconomyServices(ServiceMakers& makers, GameplayServicesInitter& level); // those that live as long as the level

} // namespace Vantor
