#pragma once

#include <cstddef>

namespace Vantor::Platform {

// How much memory the program's objects use at the moment, in bytes.
size_t MemoryInUse();

// Grows by the bytes that the heap takes from the system. A frame that allocates what an earlier one has freed does not change this. Only
// for benchmarks: the sanitizers have a heap of their own.
ptrdiff_t MemoryTaken();

} // namespace Vantor::Platform
