#pragma once

namespace Vantor {

class GameplayServicesInitter;
class ServiceMakers;

void AddCameraKinds(); // the components and records of cameras/
void AddCameraServices(ServiceMakers& makers, GameplayServicesInitter& level); // those that live as long as the level

} // namespace Vantor
