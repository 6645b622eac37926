#pragma once

namespace Vantor {

class GameplayServicesInitter;
class ServiceMakers;

void AddDevtoolsServices(ServiceMakers& makers, GameplayServicesInitter& level); // those that live as long as the level

} // namespace Vantor
