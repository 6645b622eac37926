/*
 * Hands out memory blocks with a header in front that keeps the requested size, and collects
 * returned blocks in one list per size class for reuse. Sizes round up to 64 bytes: a block of 100
 * bytes goes to idle[2] and later serves a request for 65 to 128. Blocks above 4096 bytes bypass
 * the lists.
 */
#include "platform/time/FrameMemory.h"

#include <array>
#include <new>

namespace Vantor::Platform {

namespace {

constexpr size_t Grain = 64;
constexpr size_t LargestPooled = 64 * Grain;

#if __has_feature(address_sanitizer)
constexpr bool IsPooling = false; // the sanitizer shall see who uses a frame after its end
#else
constexpr bool IsPooling = true;
#endif

// The alignment makes the memory behind the header as aligned as that from operator new.
struct alignas(__STDCPP_DEFAULT_NEW_ALIGNMENT__) Header {
    size_t Size;
    Header* Next;
};

std::array<Header*, LargestPooled / Grain + 1> idle{};

Header* HeaderOf(const void* memory) { return static_cast<Header*>(const_cast<void*>(memory)) - 1; }

} // namespace

void* FrameMemory::Take(size_t size) {
    size_t grains = (size + Grain - 1) / Grain;
    Header* header = nullptr;
    if (IsPooling && grains < idle.size() && idle[grains]) {
        header = idle[grains];
        idle[grains] = header->Next;
    } else
        header = static_cast<Header*>(::operator new(sizeof(Header) + grains * Grain));
    // A reused block gets its new size too; GiveBack finds the same class from it.
    header->Size = size;
    return header + 1;
}

void FrameMemory::GiveBack(void* memory) {
    Header* header = HeaderOf(memory);
    size_t grains = (header->Size + Grain - 1) / Grain;
    if (IsPooling && grains < idle.size()) {
        header->Next = idle[grains];
        idle[grains] = header;
    } else
        ::operator delete(header);
}

size_t FrameMemory::SizeOf(const void* memory) { return HeaderOf(memory)->Size; }

} // namespace Vantor::Platform
