/*
 * Finds the element of a range with the lowest or highest score. FindBest does the search and
 * returns an iterator; the other templates choose the comparison or decide what an empty range
 * gives: an exception or a default-constructed value.
 */
#pragma once

#include "core/Core.h"
#include "platform/base/Log.h"

#include <ranges>
#include <utility>

namespace Vantor {

// The element with the best score. Each is scored once; the first wins a tie.
template <std::ranges::forward_range List, class F, class Better> auto FindBest(List& source, F valueSelector, Better isBetter) {
    auto best = std::ranges::begin(source), next = best;
    if (next == std::ranges::end(source)) return best;
    float bestScore = valueSelector(*best);
    while (++next != std::ranges::end(source)) {
        float score = valueSelector(*next);
        // The comparison must be strict for the first to win a tie: scores 3, 1, 1 with std::less
        // keep the second element.
        if (!isBetter(score, bestScore)) continue;
        best = next;
        bestScore = score;
    }
    return best;
}

// Returns a copy, and the caller cannot tell the default from an equal element.
template <std::ranges::forward_range List, class F, class Better>
std::ranges::range_value_t<List> BestOrDefault(List& source, F valueSelector, Better isBetter) {
    auto best = FindBest(source, std::move(valueSelector), isBetter);
    return best == std::ranges::end(source) ? std::ranges::range_value_t<List>() : *best;
}

template <std::ranges::forward_range List, class F, class Better> decltype(auto) GetBest(List& source, F valueSelector, Better isBetter) {
    auto best = FindBest(source, std::move(valueSelector), isBetter);
    if (best == std::ranges::end(source)) throw InvalidOperation("The best of an empty list");
    // For a container such as a vector this is a reference into the source, so it must not outlive
    // a temporary list.
    return *best;
}

template <class List, class F> decltype(auto) MinBy(List&& source, F valueSelector) {
    return GetBest(source, std::move(valueSelector), std::less());
}

template <class List, class F> decltype(auto) MaxBy(List&& source, F valueSelector) { // not used in this city
    return GetBest(source, std::move(valueSelector), std::greater());
}

template <class List, class F> auto MinByOrDefault(List&& source, F valueSelector) {
    return BestOrDefault(source, std::move(valueSelector), std::less());
}

template <class List, class F> auto MaxByOrDefault(List&& source, F valueSelector) { // not used in this city
    return BestOrDefault(source, std::move(valueSelector), std::greater());
}

} // namespace Vantor
