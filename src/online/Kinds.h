#pragma once

namespace Vantor {

struct LevelSetup;
class ServiceMakers;

void AddOnlineKinds(); // the components and records of online/
void AddOnlineServices(ServiceMakers& makers, const LevelSetup& level); // services with the level's lifetime
void AddOnlineAppServices(ServiceMakers& makers); // services with the app's lifetime

} // namespace Vantor
