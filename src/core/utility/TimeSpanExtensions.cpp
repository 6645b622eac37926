/*
 * Formats time spans for the UI, dropping fractions of a second: 59.9 seconds give "59s".
 */
#include "core/utility/TimeSpanExtensions.h"

#include "platform/base/Text.h"

#include <cstdint>
#include <cstdlib>

namespace Vantor {

using Platform::Format;

std::string GetUITextValue(TimeSpan span) {
    int64_t all = std::abs(static_cast<int64_t>(span.count()));
    // Hours need no % 24, since spans of a day or more return first: 45000 seconds give
    // "12:30:00", and 93600 give "1D".
    int64_t days = all / 86400, hours = all / 3600, minutes = all / 60 % 60, seconds = all % 60;
    if (span >= std::chrono::days(1)) return Format("{0}D", days);
    if (span >= std::chrono::hours(1)) return Format("{0:00}:{1:00}:{2:00}", hours, minutes, seconds);
    if (span >= std::chrono::minutes(1)) return Format("{0:00}:{1:00}", minutes, seconds);
    return Format("{0:00}s", seconds);
}

std::string GetTimeString(TimeSpan span) {
    auto seconds = static_cast<int64_t>(span.count());
    return Format("{0:00}:{1:00}", seconds / 60, seconds % 60);
}

} // namespace Vantor
