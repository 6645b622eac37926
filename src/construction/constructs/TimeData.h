#pragma once

#include "core/utility/TimeSpanExtensions.h"

#include <cstdint>

namespace Vantor {

// The progress of a saved timer, by the wall clock.
struct TimeData {
    TimeSpan TimeLeft{}; // never negative
    float Percentage = 0; // 0 to 1

    static TimeData Since(int64_t startedTimeStamp, TimeSpan duration); // a duration of zero is complete

    bool IsCompleted() const { return Percentage > 0.999f; }
};

} // namespace Vantor
