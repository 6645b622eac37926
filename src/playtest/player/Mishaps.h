#pragma once

#include "core/Core.h"

namespace Vantor {

// Bad luck and bad habits, to show that the story has no dead end. Unlike the test player, this may change the game directly.
// It plays one mishap, drawn from those that can happen now, while the test player's hands are off.
Routine PlayMishap(uint32_t seed);

} // namespace Vantor
