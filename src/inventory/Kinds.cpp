#include "inventory/Kinds.h"

#include "core/services/ServiceMakers.h"
#include "platform/data/Describe.h"

namespace Vantor {

void AddInventoryKinds() {}

void AddInventoryServices(ServiceMakers&, GameplayServicesInitter&) {}

} // namespace Vantor
