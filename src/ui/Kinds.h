#pragma once

namespace Vantor {

class GameplayServicesInitter;
class ServiceMakers;

void AddUiKinds(); // the components and records of ui/
void AddUiServices(ServiceMakers& makers, GameplayServicesInitter& level); // those that live as long as the level

} // namespace Vantor
