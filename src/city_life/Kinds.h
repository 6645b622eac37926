#pragma once

namespace Vantor {

class GameplayServicesInitter;
class ServiceMakers;

void AddCityLifeKinds(); // the components and records of city_life/
void AddCityLifeServices(ServiceMakers& makers, GameplayServicesInitter& level); // those that live as long as the level

} // namespace Vantor
