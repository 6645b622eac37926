#pragma once

#include "core/Core.h"
#include "platform/math/Math.h"

#include <cstdint>
#include <string>

namespace Vantor {

constexpr Color Reverse(Color c) { return {1 - c.r, 1 - c.g, 1 - c.b, c.a}; } // not used in this city

constexpr Color SetAlpha(Color c, float alpha) { return c.WithAlpha(alpha); }

std::string ToHex(Color c); // "FF7F00FF"
std::string ByteToHexString(uint8_t b);
Color HueLerp(Color a, Color b, float lerp); // blends the hue the shorter way round; the result is opaque

} // namespace Vantor
