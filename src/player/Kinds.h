#pragma once

namespace Vantor {

class GameplayServicesInitter;
class ServiceMakers;

void AddPlayerKinds(); // the components and records of player/
void AddPlayerServices(ServiceMakers& makers, GameplayServicesInitter& level); // those that live as long as the level

} // namespace Vantor
