#pragma once

#include <vector>

namespace Vantor {

struct SerializedEmptyArraysAccessor {
    // A shared empty array.
    template <class T> static const std::vector<T>& Provide() {
        static const std::vector<T> empty;
        return empty;
    }
};

} // namespace Vantor
