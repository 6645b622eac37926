#pragma once

namespace Vantor {

class GameplayServicesInitter;
class ServiceMakers;

void AddCombatKinds(); // the components and records of combat/
void AddCombatServices(ServiceMakers& makers, GameplayServicesInitter& level); // those that live as long as the level

} // namespace Vantor
