#include "world/Kinds.h"

namespace Vantor {

void AddWorldKinds() {}

void AddWorldServices(ServiceMakers&, GameplayServicesInitter&) {}

} // namespace Vantor
