#pragma once

#include <cstddef>

namespace Vantor::Platform {

// Memory for coroutines and what they keep: used again for the next one of about the same size.
struct FrameMemory {
    static void* Take(size_t size);
    static void GiveBack(void* memory);
    static size_t SizeOf(const void* memory);
};

} // namespace Vantor::Platform
