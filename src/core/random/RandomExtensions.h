#pragma once

#include "core/Core.h"
#include "platform/base/Log.h"
#include "platform/base/Random.h"

#include <ranges>

namespace Vantor {

// Draws from a given generator, so that the results repeat with its seed.

inline float NextFloat(RandomSource& random) { return static_cast<float>(random.Fraction()); }

inline float Next(RandomSource& random, float min, float max) { return min + (max - min) * NextFloat(random); }

template <std::ranges::random_access_range List> decltype(auto) Next(RandomSource& random, List&& list) {
    if (std::ranges::empty(list)) throw OutOfRange("A random element of an empty list");
    return std::ranges::begin(list)[random.Below(static_cast<int>(std::ranges::size(list)))];
}

} // namespace Vantor
