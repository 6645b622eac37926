#pragma once

namespace Vantor {

class GameplayServicesInitter;
class ServiceMakers;

void AddAppKinds(); // the components and records of app/
void AddAppServices(ServiceMakers& makers, GameplayServicesInitter& level); // those that live as long as the level

} // namespace Vantor
