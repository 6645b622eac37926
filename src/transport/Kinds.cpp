#include "transport/Kinds.h"

#include "core/services/ServiceMakers.h"
#include "platform/data/Describe.h"

namespace Vantor {

void AddTransportKinds() {}

void AddTransportServices(ServiceMakers&, GameplayServicesInitter&) {}

} // namespace Vantor
