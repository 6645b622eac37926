#pragma once

namespace Vantor {

struct LevelSetup;
class ServiceMakers;

void AddCityLifeKinds(); // the components and records of city_life/
void AddCityLifeServices(ServiceMakers& makers, const LevelSetup& level); // those that live as long as the level

} // namespace Vantor
