#pragma once

#include "core/Core.h"

#include <algorithm>

namespace Vantor {

// Not used in this city.
struct EngineObjectArrayUtility {
    // References to destroyed objects equal each other and null.
    template <class List> static bool AreArraysEqual(const List& x, const List& y) { return std::ranges::equal(x, y); }
};

} // namespace Vantor
