#pragma once

namespace Vantor {

class GameplayServicesInitter;
class ServiceMakers;

void AddWorldKinds(); // registers this folder's components and content records
void AddWorldAppServices(ServiceMakers& makers);
void AddWorldServices(ServiceMakers& makers, GameplayServicesInitter& level); // adds this folder's services that live as long as the level

} // namespace Vantor
