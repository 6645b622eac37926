#pragma once

namespace Vantor {

class GameplayServicesInitter;
class ServiceMakers;

void AddConstructionKinds(); // the components and records of construction/
void AddConstructionServices(ServiceMakers& makers, GameplayServicesInitter& level); // those that live as long as the level

} // namespace Vantor
