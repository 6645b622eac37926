#include "platform/base/Memory.h"

#include <algorithm>
#include <malloc.h>
#include <sanitizer/allocator_interface.h>
#include <unistd.h>

namespace Vantor::Platform {

#if __has_feature(address_sanitizer)

size_t MemoryInUse() { return __sanitizer_get_current_allocated_bytes(); }

size_t MemoryTaken() {
    static size_t most = 0;
    return most = std::max(most, MemoryInUse());
}

#else

size_t MemoryInUse() {
    struct mallinfo2 heap = mallinfo2();
    return heap.uordblks + heap.hblkhd; // large blocks are mapped one by one, and counted separately
}

size_t MemoryTaken() { return reinterpret_cast<size_t>(sbrk(0)); } // where the heap ends

#endif

} // namespace Vantor::Platform
