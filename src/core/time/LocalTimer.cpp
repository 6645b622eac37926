/*
 * Runs a countdown from a start time and a length on the device's clock, and converts times to and
 * from text. The end is computed from the start time, so starting and stopping only control the
 * ticks and their events and do not move it. Refresh stores the elapsed time that the tick loop
 * reads, while RemainsTime asks the clock anew.
 */
#include "core/time/LocalTimer.h"

#include "core/services/CoroutineHost.h"
#include "platform/base/Log.h"
#include "platform/base/Text.h"

#include <ctime>

namespace Vantor {

using namespace std::chrono;

using Minutes = duration<double, std::ratio<60>>;

// Turns a failed parse into an exception, so that no timer is built from bad text.
static UtcTime Parse(std::string_view text) {
    UtcTime time;
    if (!LocalTimer::TryParseDateTimeString(text, time)) throw ArgumentError("Wrong time data format!");
    return time;
}

LocalTimer::LocalTimer(std::string_view startTime, float durationInMinutes) : LocalTimer(Parse(startTime), Minutes(durationInMinutes)) {}

void LocalTimer::Start() {
    _timerRoutine.Stop();
    Started.Raise();
    // The loop tests the stored elapsed time before its first wait, so it must be fresh here; a
    // timer that has already run out then completes without a tick.
    Refresh();
    _timerRoutine = Services::Get<CoroutineHost>().StartRoutine(TickRoutine());
}

void LocalTimer::Stop() {
    Stopped.Raise();
    _timerRoutine.Stop();
}

Routine LocalTimer::TickRoutine() {
    while (SecondsRemains() > 0) {
        co_await Seconds(TickTimeInSeconds, TimeKind::Real);
        Ticked.Raise();
        Refresh();
    }
    Completed.Raise();
}

void LocalTimer::Refresh() { _elapsed = Clock::DeviceUtc() - _startTime; }

TimeSpan LocalTimer::RemainsTime() const { return EndTime() - Clock::DeviceUtc(); }

int LocalTimer::Day() const { return ceil<days>(_elapsed).count(); }

std::string LocalTimer::ToString() const {
    return Format("StartTime: {0}, EndTime: {1}, RemainsTime: {2}", FromDateTimeToString(_startTime), FromDateTimeToString(EndTime()),
        GetTimeString(RemainsTime()));
}

std::string LocalTimer::FromDateTimeToString(UtcTime time) {
    time_t seconds = system_clock::to_time_t(time);
    tm local{};
    localtime_r(&seconds, &local);
    char text[64];
    std::string_view written(text, std::strftime(text, sizeof(text), TimeFormat, &local));
    if (written.ends_with("00")) written.remove_suffix(2); // the offset shows minutes only if they are not zero
    return std::string(written);
}

bool LocalTimer::TryParseDateTimeString(std::string_view text, UtcTime& time) {
    std::string whole(text);
    tm read{};
    const char* end = strptime(whole.c_str(), TimeFormat, &read);
    if (!end || *end) return false;
    // timegm reads the fields as UTC and may overwrite tm_gmtoff, so the offset is saved first:
    // 16:30 at +02 becomes 14:30 UTC.
    seconds offset(read.tm_gmtoff);
    time = system_clock::from_time_t(timegm(&read)) - offset;
    return true;
}

std::string LocalTimer::GetNowDateString(float shiftMinutes) {
    return FromDateTimeToString(Clock::DeviceUtc() + duration_cast<UtcTime::duration>(Minutes(shiftMinutes)));
}

double LocalTimer::GetNowDateDouble() {
    constexpr sys_days Begin = 1899y / December / 30;
    // Noon on 1 January 1900 gives 2.5.
    return duration<double, days::period>(Clock::DeviceLocal().time_since_epoch() - Begin.time_since_epoch()).count();
}

bool LocalTimer::IsRunning(std::string_view date, float durationInMinutes) {
    UtcTime start;
    return TryParseDateTimeString(date, start) && Clock::DeviceUtc() - start <= Minutes(durationInMinutes);
}

bool LocalTimer::IsRunning(double date, float durationInMinutes) {
    // chrono converts the units: 0.5 days compare as 720 minutes.
    return duration<double, days::period>(GetNowDateDouble() - date) <= Minutes(durationInMinutes);
}

} // namespace Vantor
