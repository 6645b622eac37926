#include "activities/Kinds.h"

#include "core/services/ServiceMakers.h"
#include "platform/data/Describe.h"

namespace Vantor {

void AddActivityKinds() {}

void AddActivityServices(ServiceMakers&, GameplayServicesInitter&) {}

} // namespace Vantor
