#pragma once

#include <cstdint>
#include <string_view>

namespace Vantor {

// A fingerprint of what the player has, from the text of a saved game. Where the player stands, and what belongs to the device or changes
// with passing time, does not count.
int64_t ProgressOf(std::string_view game);

} // namespace Vantor
