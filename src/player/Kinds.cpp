#include "player/Kinds.h"

namespace Vantor {

void AddPlayerKinds() {}

void AddPlayerServices(ServiceMakers&, GameplayServicesInitter&) {}

} // namespace Vantor
