#pragma once

#include "core/Core.h"

#include <algorithm>

namespace Vantor {

struct EngineObjectArrayUtility {
    // References to destroyed objects equal each other and null. Not used in this city.
    template <class List> static bool AreArraysEqual(const List& x, const List& y) { return std::ranges::equal(x, y); }
};

} // namespace Vantor
