#include "construction/Kinds.h"

#include "core/services/ServiceMakers.h"
#include "platform/data/Describe.h"

namespace Vantor {

void AddConstructionKinds() {}

void AddConstructionServices(ServiceMakers&, GameplayServicesInitter&) {}

} // namespace Vantor
