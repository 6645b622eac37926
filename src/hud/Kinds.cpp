#include "hud/Kinds.h"

namespace Vantor {

void AddHudKinds() {}

void AddHudServices(ServiceMakers&, GameplayServicesInitter&) {}

} // namespace Vantor
