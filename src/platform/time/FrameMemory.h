#pragma once

#include <cstddef>

namespace Vantor::Platform {

// A pool of memory blocks by size, for coroutine frames and their closures.
struct FrameMemory {
    static void* Take(size_t size);
    static void GiveBack(void* memory);
    static size_t SizeOf(const void* memory);
};

} // namespace Vantor::Platform
