#pragma once

namespace Vantor {

struct LevelSetup;
class ServiceMakers;

void AddHudKinds(); // the components and records of hud/
void AddHudServices(ServiceMakers& makers, const LevelSetup& level); // services with the level's lifetime

} // namespace Vantor
