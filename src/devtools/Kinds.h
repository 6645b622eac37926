#pragma once

namespace Vantor {

class GameplayServicesInitter;
class ServiceMakers;

void AddDevtoolsKinds(); // the components and records of devtools/
void AddDevtoolsServices(ServiceMakers& makers, GameplayServicesInitter& level); // those that live as long as the level

} // namespace Vantor
