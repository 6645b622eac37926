#pragma once

#include "platform/base/Slots.h"

#include <algorithm>
#include <cstddef>
#include <cstdint>
#include <span>

namespace Vantor::Platform {

// A list that may change during iteration: a span that was lent out stays unchanged until the end of the frame.
template <class T> class LentList {
public:
    LentList() = default;
    LentList(const LentList&) = delete;

    ~LentList() { ::operator delete(_items); }

    std::span<T* const> Lend() const {
        _isLent = true;
        return Items();
    }

    std::span<T* const> Items() const { return {_items, _size}; } // only for loops that do not change the list

    size_t Size() const { return _size; }

    void Insert(size_t at, T* item) {
        if (_size == _capacity)
            Renew(_capacity ? _capacity * 2 : 2);
        else if (at < _size)
            KeepLent();
        std::copy_backward(_items + at, _items + _size, _items + _size + 1);
        _items[at] = item;
        ++_size;
    }

    void Add(T* item) { Insert(_size, item); }

    void Remove(const T* item) {
        size_t at = IndexOf(item);
        if (at == _size) return;
        KeepLent();
        std::copy(_items + at + 1, _items + _size, _items + at);
        --_size;
    }

    void Clear() {
        KeepLent();
        _size = 0;
    }

    void Reserve(size_t count) {
        if (count > _capacity) Renew(static_cast<uint32_t>(count));
    }

    // Returns the size if the item is missing. Searches from both ends, where short-lived items usually are.
    size_t IndexOf(const T* item) const {
        for (size_t i = 0, k = _size; i < k; ++i) {
            if (_items[--k] == item) return k;
            if (_items[i] == item) return i;
        }
        return _size;
    }

private:
    void KeepLent() {
        if (_isLent) Renew(_capacity);
    }

    void Renew(uint32_t capacity) {
        T** items = static_cast<T**>(::operator new(capacity * sizeof(T*)));
        std::copy_n(_items, _size, items);
        if (_isLent)
            Slots::FreeLater(_items, ::operator delete);
        else
            ::operator delete(_items);
        _items = items;
        _capacity = capacity;
        _isLent = false;
    }

    T** _items = nullptr;
    uint32_t _size = 0;
    uint32_t _capacity : 31 = 0;
    mutable uint32_t _isLent : 1 = false;
};

} // namespace Vantor::Platform
