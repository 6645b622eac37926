#pragma once

#include "core/Core.h"

namespace Vantor {

void AddInventoryScreenKinds(); // the components of the inventory window and its HUD button

} // namespace Vantor
