#pragma once

namespace Vantor {

class GameplayServicesInitter;
class ServiceMakers;

void AddCameraKinds(); // registers this folder's components and content records
void AddCameraServices(ServiceMakers& makers, GameplayServicesInitter& level); // adds this folder's services that live as long as the level

} // namespace Vantor
