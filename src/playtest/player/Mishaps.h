#pragma once

#include "core/Core.h"

namespace Vantor {

// Plays one random mishap of those that can happen now, to show that the story has no dead end. The test player is paused meanwhile.
// Unlike the test player, a mishap may change the game directly.
Routine PlayMishap(uint32_t seed);

} // namespace Vantor
