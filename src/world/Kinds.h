#pragma once

namespace Vantor {

class GameplayServicesInitter;
class ServiceMakers;

void AddWorldKinds(); // the components and records of world/
void AddWorldAppServices(ServiceMakers& makers);
void AddWorldServices(ServiceMakers& makers, GameplayServicesInitter& level); // those that live as long as the level

} // namespace Vantor
