#include "economy/Kinds.h"

namespace Vantor {

void AddEconomyKinds() {}

void AddEconomyServices(ServiceMakers&, GameplayServicesInitter&) {}

} // namespace Vantor
