#pragma once

#include "core/Core.h"

namespace Vantor {

class ServiceMakers;

void AddCoreKinds(); // the components and records of core/
void AddCoreAppServices(ServiceMakers& makers, Component& routineHost); // those that live as long as the app
void AddCoreServices(ServiceMakers& makers, Component& level); // those that live as long as the level

} // namespace Vantor
