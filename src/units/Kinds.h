#pragma once

namespace Vantor {

struct LevelSetup;
class ServiceMakers;

void AddUnitKinds(); // registers this folder's components and content records
void AddUnitServices(ServiceMakers& makers, const LevelSetup& level); // adds this folder's services that live as long as the level

} // namespace Vantor
