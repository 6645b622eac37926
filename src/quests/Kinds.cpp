#include "quests/Kinds.h"

namespace Vantor {

void AddQuestKinds() {}

void AddQuestServices(ServiceMakers&, GameplayServicesInitter&) {}

} // namespace Vantor
