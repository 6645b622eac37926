#include "city_life/Kinds.h"

#include "core/services/ServiceMakers.h"
#include "platform/data/Describe.h"

namespace Vantor {

void AddCityLifeKinds() {}

void AddCityLifeServices(ServiceMakers&, GameplayServicesInitter&) {}

} // namespace Vantor
