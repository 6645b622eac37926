#pragma once

#include "core/Core.h"
#include "platform/scene/Object.h"

namespace Vantor {

class ServiceMakers;

void AddCoreKinds(); // the components and records of core/
void AddCoreAppServices(ServiceMakers& makers, Component& routineHost); // the services that live as long as the app
void AddCoreServices(ServiceMakers& makers, Component& level); // the services that live as long as the level

} // namespace Vantor
