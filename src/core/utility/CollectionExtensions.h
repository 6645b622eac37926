/*
 * Removes the first equal item from a list, if there is one, and adds or removes a set's item by a
 * flag.
 */
#pragma once

#include <algorithm>

namespace Vantor {

template <class List, class T> void RemoveFirst(List& list, const T& item) { // later duplicates stay
    auto found = std::ranges::find(list, item);
    if (found != list.end()) list.erase(found);
}

template <class Set, class T> void SetContained(Set& set, const T& item, bool isContained) {
    isContained ? set.Add(item) : set.Remove(item);
}

} // namespace Vantor
