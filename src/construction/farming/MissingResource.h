#pragma once

#include "core/Core.h"
#include "core/persistence/ResourceType.h"
#include "platform/math/Math.h"

#include <optional>

namespace Vantor {

// The nearest thing that the bat can break for a resource. If there is none, one comes back.
std::optional<Vector3> FindOrRenewSource(ResourceType type);

// Says that the player lacks a resource, and leads to a source.
void ExplainMissing(ResourceType type);

} // namespace Vantor
