#pragma once

namespace Vantor {

struct LevelSetup;
class ServiceMakers;

void AddQuestKinds(); // the components and records of quests/
void AddQuestServices(ServiceMakers& makers, const LevelSetup& level); // those that live as long as the level

} // namespace Vantor
