#include "online/Kinds.h"

namespace Vantor {

void AddOnlineKinds() {}

void AddOnlineServices(ServiceMakers&, GameplayServicesInitter&) {}

} // namespace Vantor
