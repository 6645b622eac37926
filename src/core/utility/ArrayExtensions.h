#pragma once

#include "core/random/RandomExtensions.h"

#include <ranges>
#include <utility>
#include <vector>

namespace Vantor {

// Helpers for vectors, arrays and spans. "Null" means an empty pointer or Ref, or a Ref to a destroyed object; plain values are never null.

template <class T> bool IsNull(const T& item) {
    if constexpr (requires { item == nullptr; })
        return item == nullptr;
    else
        return false;
}

template <std::ranges::random_access_range List, class F> int FindIndex(const List& source, F selector) {
    auto found = std::ranges::find_if(source, selector);
    return found == std::ranges::end(source) ? -1 : static_cast<int>(found - std::ranges::begin(source));
}

// Returns -1 if the item is missing. A null item never matches.
template <std::ranges::random_access_range List, class T> int IndexOf(const List& source, const T& obj) {
    return FindIndex(source, [&](const auto& item) { return !IsNull(item) && item == obj; });
}

template <std::ranges::random_access_range List> decltype(auto) GetRandom(List&& list) { return Next(GameRandom(), list); }

// Swaps each item with any other. This is slightly biased, but seeded runs depend on exactly these draws.
template <std::ranges::random_access_range List> void Shuffle(List& array) {
    auto items = std::ranges::begin(array);
    auto count = static_cast<int>(std::ranges::size(array));
    for (int i = 0; i < count; ++i) std::ranges::swap(items[i], items[GameRandom().Below(count)]);
}

// The same order for the same seed.
template <std::ranges::random_access_range List> void Shuffle(List& array, int seed) {
    RandomSource random(static_cast<uint32_t>(seed));
    auto items = std::ranges::begin(array);
    auto count = static_cast<int>(std::ranges::size(array));
    for (int i = 0; i < count; ++i) std::ranges::swap(items[i], items[random.Range(i, count)]);
}

// For short lists: std::ranges::stable_sort allocates a buffer.
template <std::ranges::random_access_range List, class Less = std::ranges::less, class M = std::identity>
void SortStably(List& list, Less less = {}, M member = {}) {
    auto first = std::ranges::begin(list), last = std::ranges::end(list);
    for (auto item = first; item != last; ++item)
        std::rotate(std::ranges::upper_bound(first, item, std::invoke(member, *item), less, member), item, std::next(item));
}

// The action may append to the list; the new items are visited too.
template <std::ranges::random_access_range List, class F> void Run(List& array, F action) {
    for (size_t i = 0; i < std::ranges::size(array); ++i) action(std::ranges::begin(array)[i]);
}

// The action may remove the item that it is given.
template <std::ranges::random_access_range List, class F> void RunFromBack(List& list, F action) { // not used in this city
    for (size_t i = std::ranges::size(list); i-- > 0;) action(std::ranges::begin(list)[i]);
}

template <std::ranges::random_access_range List, class F> void RunNonNull(List& array, F action) { // not used in this city
    Run(array, [&](auto& item) {
        if (!IsNull(item)) action(item);
    });
}

template <class T> void NullCleanUp(std::vector<T>& list) { // not used in this city
    std::erase_if(list, [](const T& item) { return IsNull(item); });
}

template <class T> void NullCleanUpComponents(std::vector<Ref<T>>& list) { NullCleanUp(list); } // not used in this city

// Iterates a list in chunks of the given size; the last chunk may be shorter. Not used in this city.
template <std::ranges::forward_range List> class Partition {
public:
    Partition(const List& source, int size) : _source(source), _size(size) {}

    class Iterator {
    public:
        Iterator(const List& source, int size) : _next(std::ranges::begin(source)), _end(std::ranges::end(source)), _size(size) { ++*this; }

        const auto& operator*() const { return _chunk; }

        Iterator& operator++() {
            _chunk.clear();
            while (_next != _end && static_cast<int>(_chunk.size()) < _size) _chunk.push_back(*_next++);
            return *this;
        }

        bool operator==(std::default_sentinel_t) const { return _chunk.empty(); }

    private:
        std::ranges::iterator_t<const List> _next;
        std::ranges::sentinel_t<const List> _end;
        int _size;
        std::vector<std::ranges::range_value_t<List>> _chunk;
    };

    Iterator begin() const {
        if (_size < 2) throw OutOfRange("size " + std::to_string(_size) + ": Must be greater or equal to 2.");
        return {_source, _size};
    }

    std::default_sentinel_t end() const { return {}; }

private:
    const List& _source;
    int _size;
};

} // namespace Vantor
