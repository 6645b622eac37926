#include "platform/base/BlockPool.h"

#include <array>
#include <cstddef>
#include <cstdlib>
#include <new>

namespace Vantor::Platform {

namespace {

constexpr size_t Grain = 32;
constexpr size_t LargestPooled = 512 * Grain;

#if __has_feature(address_sanitizer)
constexpr bool IsPooling = false; // so that the sanitizer sees a block being used after its end
#else
constexpr bool IsPooling = true;
#endif

struct alignas(__STDCPP_DEFAULT_NEW_ALIGNMENT__) Header {
    size_t Size;
    Header* Next;
};

constinit thread_local std::array<Header*, LargestPooled / Grain + 1> idle{};

// At least one, so that the pointer to an empty block still lies inside it: otherwise the leak checker takes the block for lost.
size_t GrainsOf(size_t size) { return size == 0 ? 1 : (size + Grain - 1) / Grain; }

Header* HeaderOf(const void* memory) { return static_cast<Header*>(const_cast<void*>(memory)) - 1; }

// Pooled blocks are never freed, so they are cut from large chunks: a growing pool rarely has to allocate.
void* CutPooledBlock(size_t size) {
    constexpr size_t chunkSize = 256 * 1024;
    constinit thread_local std::byte* chunk = nullptr;
    constinit thread_local size_t left = 0;
    if (left < size) {
        chunk = static_cast<std::byte*>(::operator new(chunkSize));
        left = chunkSize;
    }
    left -= size;
    return chunk + left;
}

// Not through operator new: the tests that count allocations run under the sanitizer, where every block is a single one.
void* TakeSingleBlock(size_t size) {
    if (void* block = std::malloc(size)) return block;
    throw std::bad_alloc();
}

} // namespace

void* BlockPool::Take(size_t size) {
    size_t grains = GrainsOf(size);
    size_t blockSize = sizeof(Header) + grains * Grain;
    bool isPooled = IsPooling && grains < idle.size();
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
        std::free(header);
}

size_t BlockPool::SizeOf(const void* memory) { return HeaderOf(memory)->Size; }

} // namespace Vantor::Platform
