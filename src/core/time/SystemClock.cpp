/*
 * Extrapolates UTC from one pair of readings, taken in Init, and converts between times and unix
 * seconds. Init must take both readings together, because UtcNow adds the real time passed since
 * then to the stored UTC time.
 */
#include "core/time/SystemClock.h"

#include "platform/time/Clock.h"

namespace Vantor {

using namespace std::chrono;

void SystemClock::Init() {
    _referenceUtc = Clock::DeviceUtc();
    _referenceRealtimeSinceStartup = Clock::RealTime();
}

UtcTime SystemClock::UtcNow() const {
    duration<double> passed(Clock::RealTime() - _referenceRealtimeSinceStartup);
    return _referenceUtc + duration_cast<UtcTime::duration>(passed);
}

int64_t GetNowTimestamp(const IClock& clock) { return DateTimeOffsetToTimestamp(clock.UtcNow()); }

// floor rounds down before 1970 too: -0.5 s becomes -1, not 0.
int64_t DateTimeOffsetToTimestamp(UtcTime time) { return floor<seconds>(time.time_since_epoch()).count(); }

UtcTime TimestampToDateTimeOffset(int64_t timestamp) { return UtcTime(seconds(timestamp)); }

bool IsTimerRunning(const IClock& clock, UtcTime start, duration<double> length) { return clock.UtcNow() - start <= length; }

bool IsUnixTimerRunning(const IClock& clock, int64_t startUnixTime, duration<double> length) {
    return IsTimerRunning(clock, TimestampToDateTimeOffset(startUnixTime), length);
}

} // namespace Vantor
