#pragma once

#include "core/Core.h"
#include "platform/math/Math.h"

#include <optional>

namespace Vantor {

// For a player who stands in a warning on the ground or on a red aim line: a place close by in the battle area that is in plain sight,
// clear of all of them and, if possible, not among the bandits.
std::optional<Vector3> FindDodge(Vector3 here);

} // namespace Vantor
