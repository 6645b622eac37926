#pragma once

namespace Vantor {

struct LevelSetup;
class ServiceMakers;

void AddActivityKinds(); // the components and records of activities/
void AddActivityServices(ServiceMakers& makers, const LevelSetup& level); // those that live as long as the level

} // namespace Vantor
