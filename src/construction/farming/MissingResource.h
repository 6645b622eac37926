#pragma once

#include "core/persistence/ResourceType.h"

namespace Vantor {

// Says that the player lacks a resource, and leads to the nearest thing that the bat can break for it.
void ExplainMissing(ResourceType type);

} // namespace Vantor
