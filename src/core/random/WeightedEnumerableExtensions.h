#pragma once

#include "core/Core.h"
#include "core/random/WeightedValue.h"

#include <functional>
#include <optional>
#include <ranges>
#include <span>
#include <type_traits>
#include <vector>

namespace Vantor {

// Weighted draws from any list that can be iterated twice. The weight is an entry's Weight (a field or method), or comes from a function.

size_t PickByWeight(std::span<const float> weights);
std::optional<size_t> PickByChance(std::span<const float> weights, float maxWeightValue);

struct OwnWeight {
    template <class E> float operator()(const E& entry) const {
        if constexpr (std::is_pointer_v<E>)
            return (*this)(*entry);
        else if constexpr (requires { entry.Weight(); })
            return entry.Weight();
        else
            return entry.Weight;
    }
};

template <class List, class F> void FillWeights(List& list, F& weightProvider, std::vector<float>& weights) {
    int index = 0;
    for (auto&& entry : list) {
        if constexpr (std::invocable<F&, decltype(entry), int>)
            weights.push_back(weightProvider(entry, index++));
        else
            weights.push_back(weightProvider(entry));
    }
}

template <class T> constexpr bool IsWeightedValue = requires(const T& row) { []<class V>(const WeightedValue<V>&) {}(row); };

// One entry, or for a list of WeightedValue the value of one row. The list must not be empty.
template <std::ranges::forward_range List, class F = OwnWeight> decltype(auto) GetRandomElement(List&& list, F weightProvider = {}) {
    std::vector<float> weights;
    FillWeights(list, weightProvider, weights);
    auto chosen = std::ranges::next(std::ranges::begin(list), PickByWeight(weights));
    if constexpr (std::same_as<F, OwnWeight> && IsWeightedValue<std::ranges::range_value_t<List>>)
        return (chosen->Value);
    else
        return *chosen;
}

// The weights are chances out of maxWeightValue. The remainder is the chance of drawing nothing, which returns null.
template <std::ranges::forward_range List, class F = OwnWeight> std::remove_reference_t<std::ranges::range_reference_t<List>>*
TryGetRandomElement(List&& list, float maxWeightValue, F weightProvider = {}) { // not used in this city
    std::vector<float> weights;
    FillWeights(list, weightProvider, weights);
    std::optional<size_t> chosen = PickByChance(weights, maxWeightValue);
    return chosen ? &*std::ranges::next(std::ranges::begin(list), *chosen) : nullptr;
}

} // namespace Vantor
