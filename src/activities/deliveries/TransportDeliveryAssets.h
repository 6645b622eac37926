#pragma once

#include "core/Core.h"
#include "platform/math/Math.h"

namespace Vantor {

// The colors of a delivered car's health bar, from nearly wrecked to whole. Not used in this city.
struct TransportDeliveryAssets {
    Color RedColor, YellowColor, GreenColor;
};

} // namespace Vantor
