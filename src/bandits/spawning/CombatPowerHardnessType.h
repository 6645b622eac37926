#pragma once

#include <cstdint>

namespace Vantor {

// How an enemy's combat power compares with the player's.
enum class CombatPowerHardnessType : uint8_t { None, Easy, Normal, Hard, Dangerous, Impossible };

} // namespace Vantor
