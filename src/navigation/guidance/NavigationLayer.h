#pragma once

#include "units/feedback/NavigationType.h"

#include <string>

namespace Vantor {

// Names a guidance layer: the targets of one task. Handles of the same name mean the same layer.
struct NavigationLayer {
    std::string Name;

    friend bool operator==(const NavigationLayer&, const NavigationLayer&) = default;
};

// How a target shows on the minimap.
struct NavigationPointConfig {
    bool IsVisible = false;
    bool IsActivatedAlways = false; // else its point fades in and out with the route

    static constexpr NavigationPointConfig CreateInvisible() { return {}; }

    static constexpr NavigationPointConfig CreateVisible(bool isActivatedAlways) { return {true, isActivatedAlways}; }
};

} // namespace Vantor
