#include "platform/base/BlockPool.h"

#include "platform/base/PoolUse.h"

#include <algorithm>
#include <array>
#include <atomic>
#include <bit>
#include <cstddef>
#include <cstdlib>
#include <malloc.h>
#include <new>
#include <sanitizer/asan_interface.h>
#include <sys/mman.h>
#include <utility>

namespace Vantor::Platform {

namespace {

// Blocks come in steps of 16 bytes up to 128, and then in eight steps to each next power of two.
constexpr size_t LargestPooled = 64 * 1024;

constexpr size_t PlaceOf(size_t size) {
    size_t last = size ? size - 1 : 0;
    int shift = std::max<int>(std::bit_width(last), 8) - 4;
    return (last >> shift) + 8 * static_cast<size_t>(shift - 4);
}

constexpr size_t RoomAt(size_t place) {
    size_t doublings = std::max<size_t>(place / 8, 1) - 1;
    return (place - 8 * doublings + 1) << (4 + doublings);
}

constexpr size_t Places = PlaceOf(LargestPooled) + 1, NotPooled = Places;

struct alignas(__STDCPP_DEFAULT_NEW_ALIGNMENT__) Header {
    size_t Size : 48; // as it was asked for
    size_t Place : 16; // where the pool keeps it
    Header* Next; // while it is idle
};

// Small blocks are made by the page.
size_t MadeAtOnce(size_t place) { return std::max<size_t>(1, 4096 / (sizeof(Header) + RoomAt(place))); }

// How many blocks of a power of two StockUp keeps ready. They also serve everything down to half of it. When a window opens or closes, the
// fades of the HUD take 64 small ones in one frame.
constexpr size_t Smallest = 16;

constexpr int ReserveOf(size_t size) { return static_cast<int>(std::clamp<size_t>(LargestPooled / 2 / size, 2, 128)); }

// An idle block may also serve half its size, so memory that one thing has given back suits many others.
template <class Idle> size_t FindIdle(const Idle& idle, size_t size) {
    size_t place = PlaceOf(size), most = 2 * RoomAt(place);
    while (place < Places && !idle[place]) {
        if (RoomAt(++place) > most) return Places;
    }
    return place;
}

// The pool serves only the main thread, so it needs no lock.
constinit thread_local bool isServed = false;
[[maybe_unused]] const bool isSetUp = (isServed = true);
constinit size_t growth = 0, unused = 0; // unused: bytes of the chunks that are in no block in use

void* TakeFromSystem(size_t size) {
    if (void* block = std::malloc(size)) return block;
    throw std::bad_alloc();
}

Header* MakeUnpooled(size_t size) {
    growth += isServed;
    return new (TakeFromSystem(sizeof(Header) + size)) Header{size, NotPooled, nullptr};
}

Header* HeaderOf(const void* memory) { return static_cast<Header*>(const_cast<void*>(memory)) - 1; }

} // namespace

size_t PoolGrowth() { return growth; }

size_t UnusedPoolBytes() { return unused; }

#if __has_feature(address_sanitizer)

// The sanitizer must see the use of a block that was given back, so here no block is kept. Counting those that would be idle tells when the
// pool would have grown.
static constinit std::array<std::atomic<int>, Places> idle{};

void* BlockPool::Take(size_t size) {
    Header* header = MakeUnpooled(std::max<size_t>(size, 1));
    if (isServed && size <= LargestPooled) {
        size_t place = FindIdle(idle, size);
        if (place == Places) {
            place = PlaceOf(size);
            idle[place] += static_cast<int>(MadeAtOnce(place));
        } else
            --growth;
        --idle[place];
        header->Place = place;
    }
    ASAN_POISON_MEMORY_REGION(header, sizeof(Header));
    return header + 1;
}

void BlockPool::GiveBack(void* memory) {
    if (!memory) return;
    Header* header = HeaderOf(memory);
    ASAN_UNPOISON_MEMORY_REGION(header, sizeof(Header));
    if (header->Place != NotPooled) ++idle[header->Place];
    std::free(header);
}

size_t BlockPool::SizeOf(const void* memory) { return malloc_usable_size(HeaderOf(memory)) - sizeof(Header); }

void BlockPool::StockUp() {
    for (size_t size = Smallest; size <= LargestPooled; size *= 2) {
        std::atomic<int>& ready = idle[PlaceOf(size)];
        ready = std::max<int>(ready, ReserveOf(size));
    }
}

void BlockPool::PageIn() {}

#else

namespace {

constinit std::array<Header*, Places> idle{};
constinit std::array<int, Places> idleCounts{};
constinit std::atomic<Header*> returned = nullptr; // blocks of the main thread that another thread has given back

void AddIdle(Header* block) {
    block->Next = std::exchange(idle[block->Place], block);
    ++idleCounts[block->Place];
    unused += sizeof(Header) + RoomAt(block->Place);
}

// Pooled blocks are never freed, so they are cut from a large chunk. A frame touches objects all over it, which is faster with huge pages.
// The system provides a page on first use, so the chunk may be larger than any game needs.
constexpr size_t HugePage = 2 * 1024 * 1024, ChunkSize = 64 * HugePage;
constinit std::byte* chunk = nullptr;
constinit size_t left = 0; // of it: its beginning

void CutIdle(size_t place) {
    size_t size = sizeof(Header) + RoomAt(place);
    if (left < size) {
        void* next = std::aligned_alloc(HugePage, ChunkSize);
        if (!next) throw std::bad_alloc();
        madvise(next, ChunkSize, MADV_HUGEPAGE);
        chunk = static_cast<std::byte*>(next);
        left = ChunkSize;
        unused += ChunkSize;
    }
    left -= size;
    unused -= size;
    AddIdle(new (chunk + left) Header{0, place, nullptr});
}

// Before the pool grows, it takes what other threads have given back.
void CollectReturned() {
    if (!returned.load(std::memory_order_relaxed)) return;
    for (Header* block = returned.exchange(nullptr, std::memory_order_acquire); block;) AddIdle(std::exchange(block, block->Next));
}

Header* TakePooled(size_t size) {
    size_t place = FindIdle(idle, size);
    if (place == Places) {
        CollectReturned();
        place = FindIdle(idle, size);
    }
    if (place == Places) {
        ++growth;
        place = PlaceOf(size);
        for (size_t i = 0; i < MadeAtOnce(place); ++i) CutIdle(place);
    }
    Header* taken = idle[place];
    idle[place] = taken->Next;
    --idleCounts[place];
    unused -= sizeof(Header) + RoomAt(place);
    taken->Size = size;
    return taken;
}

} // namespace

void* BlockPool::Take(size_t size) { return (isServed && size <= LargestPooled ? TakePooled(size) : MakeUnpooled(size)) + 1; }

void BlockPool::GiveBack(void* memory) {
    if (!memory) return;
    Header* header = HeaderOf(memory);
    if (header->Place == NotPooled)
        std::free(header);
    else if (isServed)
        AddIdle(header);
    else {
        header->Next = returned.load(std::memory_order_relaxed);
        while (!returned.compare_exchange_weak(header->Next, header, std::memory_order_release, std::memory_order_relaxed)) {}
    }
}

size_t BlockPool::SizeOf(const void* memory) { return HeaderOf(memory)->Size; }

void BlockPool::StockUp() {
    CollectReturned();
    for (size_t size = Smallest; size <= LargestPooled; size *= 2) {
        size_t place = PlaceOf(size);
        int missing = ReserveOf(size) - idleCounts[place];
        growth += missing > 0;
        for (; missing > 0; --missing) CutIdle(place);
    }
}

void BlockPool::PageIn() {
    constexpr size_t usual = 28 * HugePage; // holds the whole story; drawing takes a little more
    for (size_t i = ChunkSize - usual; i < left; i += 4096) chunk[i] = {}; // not every system has huge pages
}

#endif

} // namespace Vantor::Platform

// The library's other forms of new and delete call these.
void* operator new(size_t size) { return Vantor::Platform::BlockPool::Take(size); }

void* operator new(size_t size, const std::nothrow_t&) noexcept { // the sanitizer's own form would not fit the delete below
    try {
        return Vantor::Platform::BlockPool::Take(size);
    } catch (const std::bad_alloc&) {
        return nullptr;
    }
}

void operator delete(void* memory) noexcept { Vantor::Platform::BlockPool::GiveBack(memory); }

void operator delete(void* memory, size_t) noexcept { Vantor::Platform::BlockPool::GiveBack(memory); }
