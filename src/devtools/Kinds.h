#pragma once

namespace Vantor {

class GameplayServicesInitter;
class ServiceMakers;

void AddDevtoolsKinds(); // the components and records of devtools/
void AddDevtoolsServices(ServiceMakers& makers, GameplayServicesInitter& level); // services with the level's lifetime

} // namespace Vantor
