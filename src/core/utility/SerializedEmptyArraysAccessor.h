#pragma once

#include <vector>

namespace Vantor {

// Provides a shared empty array. Not used in this city.
struct SerializedEmptyArraysAccessor {
    template <class T> static const std::vector<T>& Provide() {
        static const std::vector<T> empty;
        return empty;
    }
};

} // namespace Vantor
