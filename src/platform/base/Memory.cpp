#include "platform/base/Memory.h"

#include <malloc.h>
#include <sanitizer/allocator_interface.h>
#include <unistd.h>

namespace Vantor::Platform {

size_t MemoryInUse() {
#if __has_feature(address_sanitizer)
    return __sanitizer_get_current_allocated_bytes();
#else
    struct mallinfo2 heap = mallinfo2();
    return heap.uordblks + heap.hblkhd; // large blocks are mapped one by one, and counted separately
#endif
}

ptrdiff_t MemoryTaken() { return reinterpret_cast<ptrdiff_t>(sbrk(0)); } // where the heap ends

} // namespace Vantor::Platform
