/*
 * Numbers the resources and pairs one with an amount, as in what has been paid into a
 * construction. Each number is written out, so the members can be reordered without changing what
 * a saved game means.
 */
#pragma once

#include "platform/data/Type.h"

namespace Vantor {

// What the player collects and pays with. Saved games store the numbers, so they must not change.
enum class ResourceType {
    Dollar = 0,
    Gem = 1,
    Screw = 1000,
    HeistGood = 1001,
    Gear = 1002,
    Plank = 1003,
    Metal = 1004,
    Plastic = 1005,
    Wires = 1006,
    Spring = 1007,
    Rubber = 1008,
    Explosive = 1009,
    Battery = 1010,
    Copper = 1012,
    Nut = 1013,
    MetalPipe = 1014,
    BallBearing = 1015,
    MetalTier2 = 1501,
    Electronics = 1502,
    Token = 2000,
    BuildingToken = 2001,
    Engine = 2002,
    MetalPlate = 2003,
    Suspension = 2004,
    Wheel = 2005,
    Fuel = 2006,
    CarBattery = 2007,
    MetalPlateTier2 = 2008,
    WheelTier2 = 2009,
    EngineTier2 = 2010,
    Gold = 2011,
    BlueprintPistol = 3000,
};

struct ResourceAmount {
    ResourceType Type = ResourceType::Dollar;
    int Amount = 0;
};

} // namespace Vantor

// The numbers come in groups, and each group begins at one of these starts or just above it: 1501
// and 1502 belong to 1500.
template <> inline constexpr std::array Vantor::Platform::EnumStarts<Vantor::ResourceType>{0, 1000, 1500, 2000, 3000};
