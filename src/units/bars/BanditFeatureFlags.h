/*
 * Single bits that can be combined: 3 is elite and boss.
 */
#pragma once

#include <cstdint>

namespace Vantor {

enum class BanditFeatureFlags : uint8_t { None = 0, Elite = 1, Boss = 2 };

} // namespace Vantor
