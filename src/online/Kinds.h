#pragma once

namespace Vantor {

class GameplayServicesInitter;
class ServiceMakers;

void AddOnlineKinds(); // the components and records of online/
void AddOnlineServices(ServiceMakers& makers, GameplayServicesInitter& level); // those that live as long as the level
void AddOnlineAppServices(ServiceMakers& makers); // those that live as long as the app

} // namespace Vantor
