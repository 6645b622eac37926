#pragma once

namespace Vantor {

// One row of a list of chances.
template <class T> struct WeightedValue {
    T Value{};
    float Weight = 0; // 0 to 100, relative to the other rows
};

} // namespace Vantor
