#pragma once

namespace Vantor {

class GameplayServicesInitter;
class ServiceMakers;

void AddEconomyKinds(); // the components and records of economy/
void AddEconomyServices(ServiceMakers& makers, GameplayServicesInitter& level); // services with the level's lifetime

} // namespace Vantor
