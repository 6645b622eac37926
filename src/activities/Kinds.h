#pragma once

namespace Vantor {

class GameplayServicesInitter;
class ServiceMakers;

void AddActivityKinds(); // the components and records of activities/
void AddActivityServices(ServiceMakers& makers, GameplayServicesInitter& level); // those that live as long as the level

} // namespace Vantor
