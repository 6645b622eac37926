#pragma once

#include <concepts>
#include <cstddef>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace Vantor::Platform {

// A pool of memory blocks by size, for small things that come and go during play: coroutine frames, tweens, callbacks, entries of tables,
// physics shapes. Once it has grown, none of them costs an allocation. Blocks above 256 KB are not pooled.
struct BlockPool {
    static void* Take(size_t size);
    static void GiveBack(void* memory); // null is allowed
    static size_t SizeOf(const void* memory);
};

// A base for classes whose instances live in the block pool.
struct InBlockPool {
    static void* operator new(size_t size) { return BlockPool::Take(size); }

    static void operator delete(void* memory) { BlockPool::GiveBack(memory); }
};

template <class T> struct BlockAllocator {
    using value_type = T;

    BlockAllocator() = default;

    template <class U> BlockAllocator(BlockAllocator<U>) {}

    T* allocate(size_t count) { return static_cast<T*>(BlockPool::Take(count * sizeof(T))); }

    void deallocate(T* items, size_t) { BlockPool::GiveBack(items); }

    friend bool operator==(BlockAllocator, BlockAllocator) = default;
};

template <class T> using PooledVector = std::vector<T, BlockAllocator<T>>;

// A text from the block pool, for what is made anew during play. It turns into a std::string by itself.
class PooledText : public std::basic_string<char, std::char_traits<char>, BlockAllocator<char>> {
public:
    using Base = basic_string;
    using Base::Base, Base::operator=;

    PooledText() = default;

    PooledText(Base text) : Base(std::move(text)) {}

    operator std::string() const { return {data(), size()}; }

    friend bool operator==(const PooledText& text, const PooledText& other) { return std::string_view(text) == std::string_view(other); }

    template <std::convertible_to<std::string_view> T>
        requires(!std::derived_from<T, PooledText>)
    friend bool operator==(const PooledText& text, const T& other) {
        return std::string_view(text) == std::string_view(other);
    }
};

} // namespace Vantor::Platform
