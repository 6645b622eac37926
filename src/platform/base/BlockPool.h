#pragma once

#include <cstddef>

namespace Vantor::Platform {

// The program's memory: every new and delete ends here. Blocks of the main thread are kept by size when they are given back, and later
// serve whatever needs as much or down to half of it. So once the pool has grown, things that come and go during play cost no allocation.
// Blocks above 64 KB are not kept.
struct BlockPool {
    static void* Take(size_t size);
    static void GiveBack(void* memory); // null is allowed
    static size_t SizeOf(const void* memory); // as it was asked for

    // Makes a few blocks of each magnitude ready. Each frame in which something appears ends with this, so that whatever it does later,
    // such as falling or shooting, finds its memory.
    static void StockUp();

    // Has the system provide the memory that a game is going to need. During play, a new page can take longer than several frames.
    static void PageIn();
};

} // namespace Vantor::Platform
