#pragma once

#include "core/Core.h"
#include "platform/math/Math.h"

#include <optional>

namespace Vantor {

// For a player who stands in a warning on the ground: the nearest place in the battle area that is in plain sight and clear of all
// warnings. Red aim lines count as warnings if asked.
std::optional<Vector3> FindDodge(Vector3 here, bool seesAimLines);

} // namespace Vantor
