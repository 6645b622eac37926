#pragma once

#include <vector>

namespace Vantor {

struct SerializedEmptyArraysAccessor {
    // The one empty array that everybody may share.
    template <class T> static const std::vector<T>& Provide() {
        static const std::vector<T> empty;
        return empty;
    }
};

} // namespace Vantor
