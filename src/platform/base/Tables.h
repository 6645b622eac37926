#pragma once

#include "platform/base/Ref.h"

#include <cstddef>
#include <string>
#include <type_traits>

namespace Vantor::Platform {

template <class T> size_t HashOf(const T& key); // of anything: Ref and Scene by identity, plain structs by their fields

template <class E> class TableIterator {
public: // stays good while others are added or erased
    using value_type = std::remove_const_t<E>;
    using difference_type = ptrdiff_t;
    E& operator*() const;
    E* operator->() const;
    TableIterator& operator++();
    TableIterator operator++(int);
    bool operator==(const TableIterator&) const = default;
};

template <class E> class Table {
public: // what the next three share: order of insertion, and nothing ever moves
    size_t size() const;
    bool empty() const;
    void clear();
    bool IsAbsent() const; // absent: null in a save
    TableIterator<E> begin();
    TableIterator<E> end();
    TableIterator<const E> begin() const;
    TableIterator<const E> end() const;
};

template <class K, class V> struct TableEntry {
    const K Key;
    V Value;
};

template <class K, class V> class OrderedMap : public Table<TableEntry<K, V>> {
public: // lookups take whatever equals a key: for Ref keys the thing itself
    template <class Q> V* Find(const Q& key);
    template <class Q> const V* Find(const Q& key) const;
    template <class Q> bool Contains(const Q& key) const;
    template <class Q> V& Get(const Q& key);
    template <class Q> const V& Get(const Q& key) const;
    template <class Q> V ValueOr(const Q& key, V fallback = {}) const;
    V& operator[](const K& key);
    template <class... A> V& Add(const K& key, A&&... arguments); // the first makes it; the second, if it is there: ArgumentError
    template <class Q> bool Remove(const Q& key);
    template <class Q> V Take(const Q& key); // none: V()
};

template <class T> class OrderedSet : public Table<const T> {
public:
    bool Add(const T& item);
    template <class Q> bool Remove(const Q& item);
    template <class Q> bool Contains(const Q& item) const;
};

template <class T> class SavedList : public Table<T> {
public:
    T& Add(T item = {});
    bool Remove(const T& item);
    void RemoveAt(size_t index);
    T& operator[](size_t index);
    const T& operator[](size_t index) const;
};

class SavedText : public std::string {
public:
    using std::string::string;
    SavedText() = default;
    SavedText(std::string text);
    bool IsAbsent() const;
}; // null reads as empty

} // namespace Vantor::Platform
