#include "cameras/Kinds.h"

namespace Vantor {

void AddCameraKinds() {}

void AddCameraServices(ServiceMakers&, GameplayServicesInitter&) {}

} // namespace Vantor
