#pragma once

#include "core/Core.h"
#include "platform/base/Log.h"
#include "platform/base/Random.h"

#include <algorithm>
#include <functional>
#include <numeric>
#include <utility>
#include <vector>

namespace Vantor {

// Draws at random from a fixed set, avoiding the most recent results.
template <class T> class NonRepeatingRandomizer {
public:
    NonRepeatingRandomizer(int nonRepeatSize, std::vector<T> values, uint32_t randomSeed = NewSeed())
        : _values(std::move(values)), _availableValueIndices(_values.size()), _nonRepeatSize(nonRepeatSize), _random(randomSeed) {
        std::iota(_availableValueIndices.begin(), _availableValueIndices.end(), 0);
    }

    const T& Yield(const Function<bool(const T&)>& valueFilter = nullptr) {
        const T* value = TryYield(valueFilter);
        if (!value) throw InvalidOperation("No value left to draw");
        return *value;
    }

    // Returns null if no value passes the filter. If only recent values pass, the oldest of them is drawn again.
    const T* TryYield(const Function<bool(const T&)>& valueFilter = nullptr) {
        auto passes = [&](int index) { return !valueFilter || valueFilter(_values[index]); };
        std::vector<int> candidates;
        std::ranges::copy_if(_availableValueIndices, std::back_inserter(candidates), passes);
        if (candidates.empty()) {
            auto oldest = std::ranges::find_if(_usedValueIndices, passes);
            if (oldest == _usedValueIndices.end()) return nullptr;
            candidates.push_back(*oldest);
            RestoreValueIndex(*oldest);
            _usedValueIndices.erase(oldest);
        }
        int chosen = candidates[_random.Below(static_cast<int>(candidates.size()))];
        UseIndex(chosen);
        return &_values[chosen];
    }

    // Marks a value as just drawn. Call it oldest first to restore a saved history.
    void UseValue(const T& value) {
        auto index = static_cast<int>(std::ranges::find(_values, value) - _values.begin());
        if (std::ranges::binary_search(_availableValueIndices, index)) UseIndex(index);
    }

private:
    void UseIndex(int index) {
        _availableValueIndices.erase(std::ranges::lower_bound(_availableValueIndices, index));
        _usedValueIndices.push_back(index);
        if (static_cast<int>(_usedValueIndices.size()) <= _nonRepeatSize) return;
        RestoreValueIndex(_usedValueIndices.front());
        _usedValueIndices.erase(_usedValueIndices.begin());
    }

    void RestoreValueIndex(int index) { _availableValueIndices.insert(std::ranges::lower_bound(_availableValueIndices, index), index); }

    std::vector<T> _values;
    std::vector<int> _availableValueIndices; // ascending
    std::vector<int> _usedValueIndices; // oldest first
    int _nonRepeatSize;
    RandomSource _random;
};

} // namespace Vantor
