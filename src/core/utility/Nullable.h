#pragma once

#include "platform/base/Log.h"

#include <optional>

namespace Vantor {

// An optional config value that throws when it is read while empty. Not used in this city.
template <class T> class Nullable : public std::optional<T> {
public:
    using std::optional<T>::optional;

    Nullable(std::optional<T> value) : std::optional<T>(std::move(value)) {}

    bool HasValue() const { return this->has_value(); }

    const T& Value() const {
        if (!HasValue()) throw Platform::InvalidOperation("Serializable nullable object must have a value.");
        return **this;
    }
};

template <class T> void SetIfPossible(T& numberToSet, const std::optional<T>& possibleNumber) { // not used in this city
    if (possibleNumber) numberToSet = *possibleNumber;
}

} // namespace Vantor
