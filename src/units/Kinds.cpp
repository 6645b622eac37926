#include "units/Kinds.h"

namespace Vantor {

void AddUnitKinds() {}

void AddUnitServices(ServiceMakers&, GameplayServicesInitter&) {}

} // namespace Vantor
