#pragma once

#include <algorithm>
#include <chrono>
#include <string>

namespace Vantor {

using TimeSpan = std::chrono::duration<double>; // seconds; every <chrono> duration converts to it

inline float GetTotalSecondsFloat(TimeSpan span) { return static_cast<float>(span.count()); }

std::string GetUITextValue(TimeSpan span); // by its largest unit: "2D", "05:07:09", "07:09", "09s"
std::string GetTimeString(TimeSpan span); // minutes and seconds, without hours: "75:00"

// Not used in this city.
struct TimeSpanUtils {
    static constexpr TimeSpan Max(TimeSpan a, TimeSpan b) { return std::max(a, b); }
};

} // namespace Vantor
