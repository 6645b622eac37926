#include "construction/constructs/TimeData.h"

#include "core/services/Services.h"
#include "core/time/SystemClock.h"

namespace Vantor {

// In floating point, so that no saved stamp can overflow.
TimeData TimeData::Since(int64_t startedTimeStamp, TimeSpan duration) {
    if (duration <= TimeSpan(0)) return {.Percentage = 1};
    TimeSpan now = Services::Get<IClock>().UtcNow().time_since_epoch();
    TimeSpan left = std::clamp(TimeSpan(static_cast<double>(startedTimeStamp)) - now + duration, TimeSpan(0), duration);
    return {left, std::clamp(1 - GetTotalSecondsFloat(left) / GetTotalSecondsFloat(duration), 0.f, 1.f)};
}

} // namespace Vantor
