#pragma once

namespace Vantor {

class GameplayServicesInitter;
class ServiceMakers;

void AddBanditKinds(); // the components and records of bandits/
void AddBanditServices(ServiceMakers& makers, GameplayServicesInitter& level); // those that live as long as the level

} // namespace Vantor
