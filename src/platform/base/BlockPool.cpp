#include "platform/base/BlockPool.h"

#include <algorithm>
#include <array>
#include <cstddef>
#include <cstdlib>
#include <new>

namespace Vantor::Platform {

namespace {

constexpr size_t Grain = 32;
constexpr size_t LargestPooled = 512 * Grain;

#if __has_feature(address_sanitizer)
constexpr bool IsPooling = false; // so that the sanitizer sees the use of a block that was given back
#else
constexpr bool IsPooling = true;
#endif

struct alignas(__STDCPP_DEFAULT_NEW_ALIGNMENT__) Header {
    size_t Size;
    Header* Next;
};

constinit thread_local std::array<Header*, LargestPooled / Grain + 1> idle{};

size_t GrainsOf(size_t size) { return (size + Grain - 1) / Grain; }

Header* HeaderOf(const void* memory) { return static_cast<Header*>(const_cast<void*>(memory)) - 1; }

// Pooled blocks are never freed, so they are cut from large chunks: a growing pool rarely has to allocate.
void* CutPooledBlock(size_t size) {
    constexpr size_t chunkSize = 64 * 1024;
    constinit thread_local std::byte* chunk = nullptr;
    constinit thread_local size_t left = 0;
    if (left < size) {
        chunk = static_cast<std::byte*>(::operator new(chunkSize));
        left = chunkSize;
    }
    left -= size;
    return chunk + left;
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
    size_t grains = GrainsOf(size);
    bool isPooled = IsPooling && grains < idle.size();
    // A single block is not rounded up, or the sanitizer would miss small overruns. It has at least one byte, so that the pointer lies
    // inside it: otherwise the leak checker takes it for lost.
    size_t blockSize = sizeof(Header) + (isPooled ? grains * Grain : std::max<size_t>(size, 1));
    Header* header = nullptr;
    if (isPooled && idle[grains]) {
        header = idle[grains];
        idle[grains] = header->Next;
    } else
        header = static_cast<Header*>(isPooled ? CutPooledBlock(blockSize) : TakeSingleBlock(blockSize));
    header->Size = size;
    return header + 1;
}

void BlockPool::GiveBack(void* memory) {
    if (!memory) return;
    Header* header = HeaderOf(memory);
    size_t grains = GrainsOf(header->Size);
    if (IsPooling && grains < idle.size()) {
        header->Next = idle[grains];
        idle[grains] = header;
    } else
        FreeSingleBlock(header);
}

size_t BlockPool::SizeOf(const void* memory) { return HeaderOf(memory)->Size; }

} // namespace Vantor::Platform
