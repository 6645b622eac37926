#pragma once

#include "core/Core.h"

namespace Vantor {

class ServiceMakers;

void AddCoreKinds(); // the components and records of core/
void AddCoreAppServices(ServiceMakers& makers, Component& routineHost);

} // namespace Vantor
