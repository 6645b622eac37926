#include "combat/Kinds.h"

#include "core/services/ServiceMakers.h"
#include "platform/data/Describe.h"

namespace Vantor {

void AddCombatKinds() {}

void AddCombatServices(ServiceMakers&, GameplayServicesInitter&) {}

} // namespace Vantor
