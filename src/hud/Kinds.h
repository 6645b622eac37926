#pragma once

namespace Vantor {

class GameplayServicesInitter;
class ServiceMakers;

void AddHudKinds(); // the components and records of hud/
void AddHudServices(ServiceMakers& makers, GameplayServicesInitter& level); // those that live as long as the level

} // namespace Vantor
