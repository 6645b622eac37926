#pragma once

namespace Vantor {

class GameplayServicesInitter;
class ServiceMakers;

void AddOnlineKinds(); // the components and records of online/
void AddOnlineServices(ServiceMakers& makers, GameplayServicesInitter& level); // services with the level's lifetime
void AddOnlineAppServices(ServiceMakers& makers); // services with the app's lifetime

} // namespace Vantor
