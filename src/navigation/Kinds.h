#pragma once

namespace Vantor {

struct LevelSetup;
class ServiceMakers;

void AddGuidanceKinds(); // the components and records of navigation/
void AddGuidanceServices(ServiceMakers& makers, const LevelSetup& level); // those that live as long as the level

} // namespace Vantor
