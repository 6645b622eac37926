/*
 * Builds maps, sets and lists that keep insertion order on one base, Table. An entry lives in its
 * own node, linked to its neighbours in order, and an index of node pointers finds it: by hash for
 * maps and sets, by position for lists. A lookup brings the asked key into comparable form with
 * AsKey, hashes it with HashOf and probes the index in FindNode. Entries come in through Enter and
 * go out through Leave, which keeps the node for reuse. Order numbers let an iterator notice that
 * its entry is gone.
 */
#pragma once

#include "platform/base/Ref.h"

#include <compare>
#include <concepts>
#include <cstddef>
#include <cstdint>
#include <memory>
#include <new>
#include <ranges>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

namespace Vantor::Platform {

// Keys

// A key with a lasting identity: references and scenes.
template <class T>
concept Identified = requires(const T& thing) {
    { thing.Identity() } -> std::convertible_to<uint64_t>;
};

// The second half admits types that convert to a string but not to a view, since C++ doesn't chain
// two user-defined conversions.
template <class T>
concept Textual = std::convertible_to<const T&, std::string_view> || std::convertible_to<const T&, const std::string&>;

// The index uses the low bits of a hash. The upper half, where an owner's identity has its
// generation, is therefore folded in before the multiplication, and the product's upper bits are
// folded down after it.
constexpr size_t MixHash(uint64_t value) {
    value = (value ^ value >> 32) * 0x9E3779B97F4A7C15;
    return value ^ value >> 29;
}

template <Textual T> std::string_view TextOf(const T& text) {
    if constexpr (std::convertible_to<const T&, std::string_view>)
        return text;
    else
        return static_cast<const std::string&>(text);
}

// Hashes any key: references and scenes by identity, plain structs by their fields (these need data/Type.h).
template <class T> size_t HashOf(const T& key) {
    // The order of the cases matters: a const char* counts as a pointer and hashes by address, so
    // text lookups must pass through AsKey first, which makes it a view.
    if constexpr (Identified<T>)
        return MixHash(key.Identity());
    else if constexpr (std::integral<T> || std::is_enum_v<T>)
        return MixHash(static_cast<uint64_t>(key));
    else if constexpr (std::floating_point<T>)
        return std::hash<T>()(key);
    else if constexpr (std::is_pointer_v<T>)
        return MixHash(reinterpret_cast<uintptr_t>(key));
    else if constexpr (Textual<T>)
        return std::hash<std::string_view>()(TextOf(key));
    else {
        // Mixing after each part makes the order count, so the pairs (1, 2) and (2, 1) go
        // different ways. An empty range hashes to 0.
        size_t hash = 0;
        auto add = [&](const auto& part) { hash = MixHash(hash + HashOf(part)); };
        if constexpr (std::ranges::range<const T>)
            for (const auto& part : key) add(part);
        else if constexpr (requires { key.first, key.second; })
            add(key.first), add(key.second);
        else
            ForEachField(key, [&](std::string_view, const auto& field) { add(field); });
        return hash;
    }
}

// The type that a key is looked up by: a string_view for strings, the object itself for a Ref.
template <class K, class Q> decltype(auto) AsKey(const Q& asked) {
    // Where a reference or view is returned, it refers to the caller's object and must not outlive
    // it. The other cases build a K, so that the hash is taken from the same type as that of the
    // stored key.
    if constexpr (std::same_as<K, Q>)
        return (asked);
    else if constexpr (Textual<K>)
        return TextOf(asked);
    else if constexpr (Identified<K> && Identified<Q>)
        return (asked);
    else if constexpr (Identified<K>)
        return K(const_cast<Q&>(asked));
    else
        return static_cast<K>(asked);
}

// Must agree with HashOf: keys that are the same here have to hash alike, or FindNode misses them.
template <class K, class Q> bool IsSameKey(const K& key, const Q& asked) {
    if constexpr (Identified<K>)
        return key.Identity() == asked.Identity(); // also works for destroyed objects
    else if constexpr (Textual<K>)
        return TextOf(key) == TextOf(asked);
    else
        return key == asked;
}

[[noreturn]] void ThrowNoKey(const char* table, const std::string& key);
[[noreturn]] void ThrowKeyTwice(const char* table, const std::string& key);
[[noreturn]] void ThrowNoIndex(const char* table, size_t index, size_t size);

// The fallback fits into the error text: "No such key in the table of ...". Enums appear as their
// number.
template <class K> std::string KeyText(const K& key) {
    if constexpr (Textual<K>)
        return '"' + std::string(TextOf(key)) + '"';
    else if constexpr (std::integral<K> || std::is_enum_v<K>)
        return std::to_string(static_cast<int64_t>(key));
    else
        return "such key";
}

// Tables

// An entry keeps its address until it is erased; then its node is reused.
template <class Item> struct TableNode {
    // The union leaves Value as raw memory. Enter constructs it and Leave destroys it, so the
    // constructor and destructor of the node must not touch it.
    TableNode() {}

    ~TableNode() {}

    // In an erased node, Next links to the next erased one instead.
    TableNode *Next = nullptr, *Previous = nullptr;
    uint64_t Order = 0; // grows with each entry; 0: erased
    size_t Hash = 0;

    union {
        Item Value;
    };
};

// Separate from the table so that an iterator can hold a pointer to it and find the current first
// node again.
template <class Item> struct TableEnds {
    TableNode<Item>*First = nullptr, *Last = nullptr;
};

// Stays valid while entries are added or erased, its own included.
template <class E> class TableIterator {
    using Item = std::remove_const_t<E>;

public:
    using value_type = Item;
    using difference_type = ptrdiff_t;

    TableIterator() = default;

    TableIterator(const TableEnds<Item>& ends, TableNode<Item>* node) : _ends(&ends), _node(node), _order(node ? node->Order : 0) {}

    // Needs an entry that is still in the table: erasing destroys the Value, though the node
    // remains.
    E& operator*() const { return _node->Value; }

    E* operator->() const { return &_node->Value; }

    TableIterator& operator++() {
        // Erasing sets the node's Order to 0 and reuse gives it a higher one, so either shows
        // here. If entry 2 of 1, 2, 3 is erased and its node comes back as 4, the search from the
        // first node skips 1 and stops at 3.
        if (_node->Order == _order)
            _node = _node->Next;
        else // its entry was erased: continue with the next later one
            for (_node = _ends->First; _node && _node->Order < _order;) _node = _node->Next;
        // Past the last entry this must be 0 again, because the defaulted == compares it with that
        // of end().
        _order = _node ? _node->Order : 0;
        return *this;
    }

    TableIterator operator++(int) {
        TableIterator old = *this;
        ++*this;
        return old;
    }

    bool operator==(const TableIterator&) const = default;

private:
    const TableEnds<Item>* _ends = nullptr;
    TableNode<Item>* _node = nullptr;
    uint64_t _order = 0;
};

// The key is const because its hash decides where the index holds the entry.
template <class K, class V> struct TableEntry {
    const K Key;
    V Value;
};

// The base of the maps, sets and lists here. They keep insertion order, and their entries never move.
template <class E> class Table {
public:
    using value_type = std::remove_const_t<E>;
    using iterator = TableIterator<E>;
    using const_iterator = TableIterator<const E>;

    Table() = default;

    Table(std::nullptr_t) : _isAbsent(true) {}

    Table(const Table& other) { *this = other; }

    Table(Table&& other) noexcept { Swap(other); }

    Table& operator=(const Table& other) {
        if (this == &other) return *this;
        clear();
        // Set after clear, which resets it, and before the copying, where Enter resets it too. An
        // absent table has no entries, so the flag then survives.
        _isAbsent = other._isAbsent;
        for (Node* node = other._ends.First; node; node = node->Next)
            Enter(node->Hash, [&](void* place) { new (place) Item(node->Value); });
        return *this;
    }

    // The old entries go to the other table and live until that one drops them. Nodes only change
    // hands, so entries keep their addresses.
    Table& operator=(Table&& other) noexcept {
        Swap(other);
        return *this;
    }

    ~Table() {
        // This only moves the nodes to the erased chain, which the loop then frees.
        clear();
        while (_erased) delete std::exchange(_erased, _erased->Next);
    }

    size_t size() const { return _size; }

    bool empty() const { return _size == 0; }

    void clear() {
        _isAbsent = false;
        while (_ends.Last) Leave(_ends.Last);
        // Needed for lists, whose index Leave doesn't touch. A hashed table starts again with 8
        // places at its next entry.
        _index.clear();
    }

    bool IsAbsent() const { return _isAbsent; } // null in a save, and not written to since

    TableIterator<E> begin() { return {_ends, _ends.First}; }

    TableIterator<E> end() { return {_ends, nullptr}; }

    TableIterator<const E> begin() const { return {_ends, _ends.First}; }

    TableIterator<const E> end() const { return {_ends, nullptr}; }

protected:
    using Item = std::remove_const_t<E>;
    using Node = TableNode<Item>;

    template <class T> static constexpr bool IsMapEntry = false;
    template <class K, class V> static constexpr bool IsMapEntry<TableEntry<K, V>> = true;
    // Sets pass a const item and maps a TableEntry, which tells them from lists.
    static constexpr bool IsHashed = std::is_const_v<E> || IsMapEntry<E>; // lists are indexed instead

    static const auto& KeyOf(const Node& node) {
        if constexpr (IsMapEntry<E>)
            return node.Value.Key;
        else
            return node.Value;
    }

    template <class Q> Node* FindNode(const Q& asked, size_t hash) const {
        // Also guards the empty index, for which Mask() would be all ones and the first read out
        // of bounds.
        if (_size == 0) return nullptr;
        // Ends at the first empty place. There is always one, because Enter keeps the index at
        // most three quarters full.
        for (size_t i = hash & Mask(); Node* node = _index[i]; i = (i + 1) & Mask()) {
            if (node->Hash == hash && IsSameKey(KeyOf(*node), asked)) return node;
        }
        return nullptr;
    }

    template <class Make> Node* Enter(size_t hash, Make make) {
        // Until the value is constructed, the unique_ptr owns the node: if make throws, the node
        // is freed and the entries are as before.
        std::unique_ptr<Node> made(_erased ? std::exchange(_erased, _erased->Next) : new Node);
        make(static_cast<void*>(std::addressof(made->Value)));
        Node* node = made.release();
        node->Hash = hash;
        node->Order = ++_lastOrder;
        node->Next = nullptr;
        node->Previous = _ends.Last;
        (_ends.Last ? _ends.Last->Next : _ends.First) = node;
        _ends.Last = node;
        _isAbsent = false;
        ++_size;
        // With 8 places, 6 entries still fit (24 > 24 is false), and the seventh doubles them to
        // 16. Spread walks the linked nodes, the new one among them, so it needs no Place of its
        // own.
        if constexpr (!IsHashed)
            _index.push_back(node);
        else if (_size * 4 > _index.size() * 3)
            Spread(_index.empty() ? 8 : _index.size() * 2);
        else
            Place(node);
        return node;
    }

    // A list must take the node out of its index itself before it calls this.
    void Leave(Node* node) {
        if constexpr (IsHashed) Displace(node);
        (node->Previous ? node->Previous->Next : _ends.First) = node->Next;
        (node->Next ? node->Next->Previous : _ends.Last) = node->Previous;
        --_size;
        node->Order = 0;
        // Comes after the unlinking, so a destructor that looks into the table no longer meets the
        // entry, and before the node is offered for reuse.
        std::destroy_at(std::addressof(node->Value));
        node->Next = std::exchange(_erased, node);
    }

    std::vector<Node*> _index; // open addressing by hash; for a list, in order

private:
    // The number of places is 8 or a doubling of it, so this keeps just the low bits of a hash.
    // The index must not be empty.
    size_t Mask() const { return _index.size() - 1; }

    void Place(Node* node) {
        size_t i = node->Hash & Mask();
        while (_index[i]) i = (i + 1) & Mask();
        _index[i] = node;
    }

    void Spread(size_t places) {
        _index.assign(places, nullptr);
        for (Node* node = _ends.First; node; node = node->Next) Place(node);
    }

    void Displace(Node* node) {
        size_t gap = node->Hash & Mask();
        while (_index[gap] != node) gap = (gap + 1) & Mask();
        // Later entries move up into the gap, unless that would put them before their hash position.
        for (size_t i = (gap + 1) & Mask(); _index[i]; i = (i + 1) & Mask()) {
            // Compares how far the entry is from its hash position with how far it is from the
            // gap. With the gap at 3, an entry at 4 that belongs at 4 stays (0 < 1), while one at
            // 5 that belongs at 3 moves (2 < 2 is false), and the gap becomes 5. An unfilled gap
            // would end a search before the entries behind it.
            if (((i - _index[i]->Hash) & Mask()) < ((i - gap) & Mask())) continue;
            _index[gap] = _index[i];
            gap = i;
        }
        _index[gap] = nullptr;
    }

    void Swap(Table& other) {
        std::swap(_index, other._index);
        std::swap(_ends, other._ends);
        std::swap(_erased, other._erased);
        std::swap(_lastOrder, other._lastOrder);
        std::swap(_size, other._size);
        std::swap(_isAbsent, other._isAbsent);
    }

    TableEnds<Item> _ends;
    // Erased nodes stay allocated here, so an iterator can still read the Order of the one it
    // stands on.
    Node* _erased = nullptr;
    // Not set back by clear, so a reused node differs from what an iterator remembers.
    uint64_t _lastOrder = 0;
    size_t _size = 0;
    bool _isAbsent = false;
};

// A map in insertion order. Lookups take anything that compares with a key: any text for strings, the object for a Ref.
template <class K, class V> class OrderedMap : public Table<TableEntry<K, V>> {
    using Base = Table<TableEntry<K, V>>;
    using typename Base::Node;

public:
    using Base::Base;

    template <class Q> V* Find(const Q& key) {
        Node* node = NodeOf(key);
        return node ? &node->Value.Value : nullptr;
    }

    template <class Q> const V* Find(const Q& key) const { return const_cast<OrderedMap*>(this)->Find(key); }

    template <class Q> bool Contains(const Q& key) const { return NodeOf(key) != nullptr; }

    template <class Q> V& Get(const Q& key) {
        V* found = Find(key);
        if (!found) ThrowNoKey(__PRETTY_FUNCTION__, KeyText(AsKey<K>(key)));
        return *found;
    }

    template <class Q> const V& Get(const Q& key) const { return const_cast<OrderedMap*>(this)->Get(key); }

    template <class Q> V ValueOr(const Q& key, V fallback = {}) const {
        const V* found = Find(key);
        return found ? *found : fallback;
    }

    V& operator[](const K& key) { // adds the entry if it is missing
        size_t hash = HashOf(key);
        Node* node = this->FindNode(key, hash);
        return node ? node->Value.Value : Make(hash, key);
    }

    template <class... A> V& Add(const K& key, A&&... arguments) { // throws ArgumentError if the key exists
        size_t hash = HashOf(key);
        // Checked before the value is made, so the arguments haven't been moved from when this
        // throws.
        if (this->FindNode(key, hash)) ThrowKeyTwice(__PRETTY_FUNCTION__, KeyText(key));
        return Make(hash, key, std::forward<A>(arguments)...);
    }

    template <class Q> bool Remove(const Q& key) {
        Node* node = NodeOf(key);
        if (node) this->Leave(node);
        return node;
    }

    template <class Q> V Take(const Q& key) { // V() if the key is missing
        Node* node = NodeOf(key);
        if (!node) return V();
        // Must precede Leave, which destroys the value.
        V taken = std::move(node->Value.Value);
        this->Leave(node);
        return taken;
    }

private:
    template <class Q> Node* NodeOf(const Q& key) const {
        // The hash is taken from the converted key: a literal is hashed as a view, just like the
        // stored string.
        decltype(auto) asked = AsKey<K>(key);
        return this->FindNode(asked, HashOf(asked));
    }

    // The value is built inside the entry, without a temporary to move. With no arguments, as from
    // operator[], a number starts at 0.
    template <class... A> V& Make(size_t hash, const K& key, A&&... arguments) {
        return this->Enter(hash, [&](void* place) { new (place) TableEntry<K, V>{key, V(std::forward<A>(arguments)...)}; })->Value.Value;
    }
};

// Passing const T keeps iteration from changing an item, whose hash decides its place.
template <class T> class OrderedSet : public Table<const T> {
    using Base = Table<const T>;
    using typename Base::Node;

public:
    using Base::Base;

    bool Add(const T& item) { // false if it was already there
        size_t hash = HashOf(item);
        if (this->FindNode(item, hash)) return false;
        this->Enter(hash, [&](void* place) { new (place) T(item); });
        return true;
    }

    template <class Q> bool Remove(const Q& item) {
        Node* node = NodeOf(item);
        if (node) this->Leave(node);
        return node;
    }

    template <class Q> bool Contains(const Q& item) const { return NodeOf(item) != nullptr; }

private:
    template <class Q> Node* NodeOf(const Q& item) const {
        decltype(auto) asked = AsKey<T>(item);
        return this->FindNode(asked, HashOf(asked));
    }
};

template <class T> class SavedList : public Table<T> {
    using Base = Table<T>;

public:
    using Base::Base;

    // The returned reference survives later additions, since only the index of pointers is
    // reallocated.
    T& Add(T item = {}) {
        return this->Enter(0, [&](void* place) { new (place) T(std::move(item)); })->Value;
    }

    bool Remove(const T& item) { // removes the first equal item
        for (size_t i = 0; i < this->size(); ++i) {
            if (!((*this)[i] == item)) continue;
            RemoveAt(i);
            return true;
        }
        return false;
    }

    void RemoveAt(size_t index) {
        Check(index);
        // Read before the erase, which shifts the later pointers down by one. The items themselves
        // don't move.
        auto* node = this->_index[index];
        this->_index.erase(this->_index.begin() + index);
        this->Leave(node);
    }

    T& operator[](size_t index) {
        Check(index);
        return this->_index[index]->Value;
    }

    const T& operator[](size_t index) const { return const_cast<SavedList&>(*this)[index]; }

private:
    void Check(size_t index) const {
        if (index >= this->size()) ThrowNoIndex(__PRETTY_FUNCTION__, index, this->size());
    }
};

// A text that may be null in a save. It then reads as empty, and is saved as null until it is written to.
class SavedText : public std::string {
public:
    using std::string::basic_string; // but not its assignments, which would leave the text absent

    SavedText() : _isPresent(false) {}

    // Assigning plain text converts it here or in the next constructor, so even an empty text then
    // counts as present.
    SavedText(std::string_view text) : std::string(text) {}

    SavedText(std::string text) : std::string(std::move(text)) {}

    // Changes in place, such as +=, don't touch the flag, so a text with content counts as present
    // whatever the flag says.
    bool IsAbsent() const { return !_isPresent && empty(); }

private:
    bool _isPresent = true;
};

} // namespace Vantor::Platform
