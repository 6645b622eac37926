#pragma once

#include <vector>

namespace Vantor {

struct SerializedEmptyArraysAccessor {
    // A shared empty array. Not used in this city.
    template <class T> static const std::vector<T>& Provide() {
        static const std::vector<T> empty;
        return empty;
    }
};

} // namespace Vantor
