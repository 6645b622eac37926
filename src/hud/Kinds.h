#pragma once

namespace Vantor {

class GameplayServicesInitter;
class ServiceMakers;

void AddHudKinds(); // the components and records of hud/
void AddHudServices(ServiceMakers& makers, GameplayServicesInitter& level); // services with the level's lifetime

} // namespace Vantor
