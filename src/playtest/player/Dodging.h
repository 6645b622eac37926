#pragma once

#include "core/Core.h"
#include "platform/math/Math.h"

#include <optional>

namespace Vantor {

// For a player who stands in a warning on the ground or on a red aim line: the nearest place in the battle area that is in plain sight and
// clear of all of them.
std::optional<Vector3> FindDodge(Vector3 here);

} // namespace Vantor
