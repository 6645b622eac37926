#pragma once

namespace Vantor {

struct LevelSetup;
class ServiceMakers;

void AddDevtoolsKinds(); // the components and records of devtools/
void AddDevtoolsServices(ServiceMakers& makers, const LevelSetup& level); // services with the level's lifetime

} // namespace Vantor
