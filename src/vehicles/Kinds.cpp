#include "vehicles/Kinds.h"

#include "core/services/ServiceMakers.h"
#include "platform/data/Describe.h"

namespace Vantor {

void AddVehicleKinds() {}

void AddVehicleServices(ServiceMakers&, GameplayServicesInitter&) {}

} // namespace Vantor
