#include "platform/base/BlockPool.h"

#include "platform/base/PoolUse.h"

#include <algorithm>
#include <array>
#include <atomic>
#include <cstddef>
#include <cstdlib>
#include <malloc.h>
#include <new>
#include <utility>

namespace Vantor::Platform {

namespace {

// Blocks up to 16 KB come in steps of 16 bytes, larger ones in steps of 4 KB.
constexpr size_t Grain = 16, SmallSizes = 1024, LargestSmall = SmallSizes * Grain;
constexpr size_t LargeGrain = 4096, LargestPooled = 64 * 1024;
constexpr size_t Places = 1 + SmallSizes + (LargestPooled - LargestSmall) / LargeGrain;

size_t RoundedUp(size_t size, size_t grain) { return (size + grain - 1) / grain; }

size_t PlaceOf(size_t size) {
    return size <= LargestSmall ? RoundedUp(size, Grain) : SmallSizes + RoundedUp(size - LargestSmall, LargeGrain);
}

size_t RoomAt(size_t place) { return place <= SmallSizes ? place * Grain : LargestSmall + (place - SmallSizes) * LargeGrain; }

// Small blocks are made by the page.
size_t MadeAtOnce(size_t place) { return std::max<size_t>(1, 4096 / (RoomAt(place) + Grain)); }

// The pool serves only the main thread, so it needs no lock.
constinit thread_local bool isServed = false;
[[maybe_unused]] const bool isSetUp = (isServed = true);
constinit size_t growth = 0, unused = 0; // unused: bytes of the chunks that are in no block in use

void* TakeFromSystem(size_t size) {
    if (void* block = std::malloc(size)) return block;
    throw std::bad_alloc();
}

} // namespace

size_t PoolGrowth() { return growth; }

size_t UnusedPoolBytes() { return unused; }

#if __has_feature(address_sanitizer)

// The sanitizer must see the use of a block that was given back, so here no block is kept. Counting them by size tells when the pool would
// have grown.
static constinit std::array<std::atomic<int>, Places> inUse{}, made{};

void* BlockPool::Take(size_t size) {
    size = std::max<size_t>(size, 1);
    if (size > LargestPooled)
        growth += isServed;
    else if (size_t place = PlaceOf(size); ++inUse[place] > made[place]) {
        made[place] += static_cast<int>(MadeAtOnce(place));
        growth += isServed;
    }
    return TakeFromSystem(size);
}

void BlockPool::GiveBack(void* memory) {
    if (memory && SizeOf(memory) <= LargestPooled) --inUse[PlaceOf(SizeOf(memory))];
    std::free(memory);
}

size_t BlockPool::SizeOf(const void* memory) { return malloc_usable_size(const_cast<void*>(memory)); }

#else

namespace {

struct alignas(__STDCPP_DEFAULT_NEW_ALIGNMENT__) Header {
    size_t Size;
    Header* Next; // of an idle block, the next one of its size; of a pooled block in use, itself; otherwise null
};

constinit std::array<Header*, Places> idle{}; // by size
constinit std::atomic<Header*> returned = nullptr; // blocks of the main thread that another thread has given back

Header* HeaderOf(const void* memory) { return static_cast<Header*>(const_cast<void*>(memory)) - 1; }

// Pooled blocks are never freed, so they are cut from large chunks. The unused part of a chunk takes no memory, because the system provides
// its pages on first use.
void* CutPooledBlock(size_t size) {
    constexpr size_t chunkSize = 64 * 1024 * 1024;
    constinit static std::byte* chunk = nullptr;
    constinit static size_t left = 0;
    if (left < size) {
        chunk = static_cast<std::byte*>(TakeFromSystem(chunkSize));
        left = chunkSize;
        unused += chunkSize;
    }
    left -= size;
    return chunk + left;
}

void KeepIdle(void* memory, size_t place) {
    auto* block = static_cast<Header*>(memory);
    block->Next = std::exchange(idle[place], block);
}

void AddIdle(Header* block) {
    KeepIdle(block, PlaceOf(block->Size));
    unused += sizeof(Header) + RoomAt(PlaceOf(block->Size));
}

Header* TakeIdle(size_t place) {
    if (!idle[place] && returned.load(std::memory_order_relaxed))
        for (Header* block = returned.exchange(nullptr, std::memory_order_acquire); block;) AddIdle(std::exchange(block, block->Next));
    Header* taken = idle[place];
    if (taken) idle[place] = taken->Next;
    return taken;
}

} // namespace

void* BlockPool::Take(size_t size) {
    bool isPooled = isServed && size <= LargestPooled;
    size_t place = isPooled ? PlaceOf(size) : 0;
    size_t blockSize = sizeof(Header) + (isPooled ? RoomAt(place) : size);
    Header* header = isPooled ? TakeIdle(place) : nullptr;
    if (!header) {
        growth += isServed;
        header = static_cast<Header*>(isPooled ? CutPooledBlock(blockSize) : TakeFromSystem(blockSize));
        for (size_t i = 1; isPooled && i < MadeAtOnce(place); ++i) KeepIdle(CutPooledBlock(blockSize), place);
    }
    if (isPooled) unused -= blockSize;
    header->Size = size;
    header->Next = isPooled ? header : nullptr;
    return header + 1;
}

void BlockPool::GiveBack(void* memory) {
    if (!memory) return;
    Header* header = HeaderOf(memory);
    if (!header->Next)
        std::free(header);
    else if (isServed)
        AddIdle(header);
    else {
        header->Next = returned.load(std::memory_order_relaxed);
        while (!returned.compare_exchange_weak(header->Next, header, std::memory_order_release, std::memory_order_relaxed)) {}
    }
}

size_t BlockPool::SizeOf(const void* memory) { return HeaderOf(memory)->Size; }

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
