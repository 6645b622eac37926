#pragma once

#include "core/services/Services.h"

#include <chrono>
#include <cstdint>

namespace Vantor {

using UtcTime = std::chrono::system_clock::time_point;

// The wall clock that saved timers use, so that they run on while the game is closed.
class IClock : public IService {
public:
    virtual UtcTime UtcNow() const = 0;
    virtual void Init() = 0;
};

// Reads the device's clock only once, so changing that clock during play does not affect timers.
class SystemClock final : public Owner, public IClock {
public:
    SystemClock() { SystemClock::Init(); } // other services ask for the time before the boot does

    UtcTime UtcNow() const override;
    void Init() override;

private:
    UtcTime _referenceUtc;
    double _referenceRealtimeSinceStartup = 0; // seconds
};

int64_t GetNowTimestamp(const IClock& clock); // unix seconds
int64_t DateTimeOffsetToTimestamp(UtcTime time);
UtcTime TimestampToDateTimeOffset(int64_t timestamp);
bool IsTimerRunning(const IClock& clock, UtcTime start, std::chrono::duration<double> duration); // still true at the very end
bool IsUnixTimerRunning(const IClock& clock, int64_t startUnixTime, std::chrono::duration<double> duration);

} // namespace Vantor
