/*
 * Declares the registration functions for world item kinds and services.
 */
#pragma once

#include "core/services/ServiceMakers.h"

namespace Vantor {

void AddWorldItemKinds();
void AddWorldItemServices(ServiceMakers& makers);

} // namespace Vantor
