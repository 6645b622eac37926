#pragma once

namespace Vantor {

struct LevelSetup;
class ServiceMakers;

void AddEconomyKinds(); // the components and records of economy/
void AddEconomyServices(ServiceMakers& makers, const LevelSetup& level); // services with the level's lifetime

} // namespace Vantor
