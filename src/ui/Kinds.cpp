#include "ui/Kinds.h"

namespace Vantor {

void AddUiKinds() {}

void AddUiServices(ServiceMakers&, GameplayServicesInitter&) {}

} // namespace Vantor
