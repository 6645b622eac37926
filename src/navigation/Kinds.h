#pragma once

namespace Vantor {

class GameplayServicesInitter;
class ServiceMakers;

void AddGuidanceKinds(); // the components and records of navigation/
void AddGuidanceServices(ServiceMakers& makers, GameplayServicesInitter& level); // those that live as long as the level

} // namespace Vantor
