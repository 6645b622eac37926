#pragma once

namespace Vantor {

class GameplayServicesInitter;
class ServiceMakers;

void AddUnitKinds(); // the components and records of units/
void AddUnitServices(ServiceMakers& makers, GameplayServicesInitter& level); // those that live as long as the level

} // namespace Vantor
