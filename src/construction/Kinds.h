#pragma once

namespace Vantor {

struct LevelSetup;
class ServiceMakers;

void AddConstructionKinds(); // the components and records of construction/
void AddConstructionServices(ServiceMakers& makers, const LevelSetup& level); // those that live as long as the level

} // namespace Vantor
