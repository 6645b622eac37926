#include "platform/base/BlockPool.h"

#include "platform/base/PoolUse.h"

#include <algorithm>
#include <array>
#include <atomic>
#include <cstddef>
#include <cstdlib>
#include <new>
#include <utility>

namespace Vantor::Platform {

namespace {

// Blocks up to 16 KB come in steps of 32 bytes, larger ones in steps of 4 KB.
constexpr size_t Grain = 32, SmallSizes = 512, LargestSmall = SmallSizes * Grain;
constexpr size_t LargeGrain = 4096, LargestPooled = 256 * 1024;

#if __has_feature(address_sanitizer)
constexpr bool IsPooling = false; // so that the sanitizer sees the use of a block that was given back
#else
constexpr bool IsPooling = true;
#endif

struct alignas(__STDCPP_DEFAULT_NEW_ALIGNMENT__) Header {
    size_t Size;
    Header* Next; // of an idle block, the next one of its size; of a pooled block in use, itself; otherwise null
};

// The pool serves only the main thread, so it needs no lock. Blocks for other threads are single ones. Blocks that another thread gives
// back to the pool wait in `returned`.
constinit thread_local bool isServed = false;
[[maybe_unused]] const bool isSetUp = (isServed = IsPooling);
constinit std::array<Header*, 1 + SmallSizes + (LargestPooled - LargestSmall) / LargeGrain> idle{}; // by size
constinit std::atomic<Header*> returned = nullptr;
constinit size_t unused = 0; // bytes of the chunks that are in no block in use

size_t RoundedUp(size_t size, size_t grain) { return (size + grain - 1) / grain; }

size_t PlaceOf(size_t size) {
    return size <= LargestSmall ? RoundedUp(size, Grain) : SmallSizes + RoundedUp(size - LargestSmall, LargeGrain);
}

size_t RoomAt(size_t place) { return place <= SmallSizes ? place * Grain : LargestSmall + (place - SmallSizes) * LargeGrain; }

Header* HeaderOf(const void* memory) { return static_cast<Header*>(const_cast<void*>(memory)) - 1; }

// Pooled blocks are never freed, so they are cut from large chunks. The first chunk is larger than a whole story needs, so that the pool
// does not allocate during play. The unused part of a chunk takes no memory, because the system provides its pages on first use.
void* CutPooledBlock(size_t size) {
    constexpr size_t chunkSize = 64 * 1024 * 1024;
    constinit static std::byte* chunk = nullptr;
    constinit static size_t left = 0;
    if (left < size) {
        chunk = static_cast<std::byte*>(::operator new(chunkSize));
        left = chunkSize;
        unused += chunkSize;
    }
    left -= size;
    return chunk + left;
}

void AddIdle(Header* block) {
    size_t place = PlaceOf(block->Size);
    block->Next = std::exchange(idle[place], block);
    unused += sizeof(Header) + RoomAt(place);
}

Header* TakeIdle(size_t place) {
    if (!idle[place] && returned.load(std::memory_order_relaxed))
        for (Header* block = returned.exchange(nullptr, std::memory_order_acquire); block;) AddIdle(std::exchange(block, block->Next));
    Header* taken = idle[place];
    if (taken) idle[place] = taken->Next;
    return taken;
}

// Under the sanitizer every block is a single one, so there it bypasses operator new, which some tests count.
void* TakeSingleBlock(size_t size) {
    if (IsPooling) return ::operator new(size);
    if (void* block = std::malloc(size)) return block;
    throw std::bad_alloc();
}

void FreeSingleBlock(void* block) { IsPooling ? ::operator delete(block) : std::free(block); }

} // namespace

void* BlockPool::Take(size_t size) {
    bool isPooled = isServed && size <= LargestPooled;
    size_t place = isPooled ? PlaceOf(size) : 0;
    // A single block is not rounded up, or the sanitizer would miss small overruns. It has at least one byte, so that the pointer lies
    // inside it: otherwise the leak checker takes it for lost.
    size_t blockSize = sizeof(Header) + (isPooled ? RoomAt(place) : std::max<size_t>(size, 1));
    Header* header = isPooled ? TakeIdle(place) : nullptr;
    if (!header) header = static_cast<Header*>(isPooled ? CutPooledBlock(blockSize) : TakeSingleBlock(blockSize));
    if (isPooled) unused -= blockSize;
    header->Size = size;
    header->Next = isPooled ? header : nullptr;
    return header + 1;
}

void BlockPool::GiveBack(void* memory) {
    if (!memory) return;
    Header* header = HeaderOf(memory);
    if (!header->Next)
        FreeSingleBlock(header);
    else if (isServed)
        AddIdle(header);
    else {
        header->Next = returned.load(std::memory_order_relaxed);
        while (!returned.compare_exchange_weak(header->Next, header, std::memory_order_release, std::memory_order_relaxed)) {}
    }
}

size_t UnusedPoolBytes() { return unused; }

size_t BlockPool::SizeOf(const void* memory) { return HeaderOf(memory)->Size; }

} // namespace Vantor::Platform
