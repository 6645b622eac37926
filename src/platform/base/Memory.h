#pragma once

#include <cstddef>

namespace Vantor::Platform {

// How much memory the program's objects use at the moment, in bytes.
size_t MemoryInUse();

// How much memory the program has taken from the system so far, in bytes. A frame that allocates what an earlier one has freed does not
// change this. The sanitizers keep what is freed, so in their build it is the most that was ever in use.
size_t MemoryTaken();

} // namespace Vantor::Platform
