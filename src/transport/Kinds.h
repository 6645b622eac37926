#pragma once

namespace Vantor {

struct LevelSetup;
class ServiceMakers;

void AddTransportKinds(); // registers this folder's components and content records
// Adds this folder's services that live as long as the level.
void AddTransportServices(ServiceMakers& makers, const LevelSetup& level);

} // namespace Vantor
