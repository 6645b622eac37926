#pragma once

namespace Vantor {

class GameplayServicesInitter;
class ServiceMakers;

void AddQuestKinds(); // the components and records of quests/
void AddQuestServices(ServiceMakers& makers, GameplayServicesInitter& level); // those that live as long as the level

} // namespace Vantor
