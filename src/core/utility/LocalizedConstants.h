/*
 * Holds the suffixes that PairTimeFormatter writes straight after each number.
 */
#pragma once

#include <string_view>

namespace Vantor {

struct LocalizedConstants {
    static constexpr std::string_view TimerSeconds = "sec", TimerMinutes = "min", TimerHours = "h", TimerDays = "d";
};

} // namespace Vantor
