#pragma once

namespace Vantor {

class GameplayServicesInitter;
class ServiceMakers;

void AddTransportKinds(); // the components and records of transport/
void AddTransportServices(ServiceMakers& makers, GameplayServicesInitter& level); // those that live as long as the level

} // namespace Vantor
