#pragma once

#include "core/Core.h"

#include <algorithm>

namespace Vantor {

struct EngineObjectArrayUtility {
    // By what lives: things that are gone equal each other, and none.
    template <class List> static bool AreArraysEqual(const List& x, const List& y) { return std::ranges::equal(x, y); }
};

} // namespace Vantor
