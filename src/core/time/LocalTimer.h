#pragma once

#include "core/Core.h"
#include "core/time/SystemClock.h"
#include "core/utility/TimeSpanExtensions.h"
#include "platform/base/Event.h"

#include <string>
#include <string_view>

namespace Vantor {

// A countdown on the device's clock, so it also runs while the game is suspended or closed. Not used in this city.
class LocalTimer final : public Owner {
public:
    static constexpr const char* TimeFormat = "%m/%d/%Y %H:%M:%S %p %z"; // "05/17/2024 16:30:00 PM +02"
    static constexpr float TickTimeInSeconds = 1;

    Event<> Started, Stopped, Completed, Ticked;

    LocalTimer(std::string_view startTime, float durationInMinutes); // throws ArgumentError if the text is not a time

    LocalTimer(UtcTime startTime, TimeSpan duration) : _startTime(startTime), _duration(duration) {}

    void Start();
    void Stop();

    UtcTime StartTime() const { return _startTime; }

    UtcTime EndTime() const { return _startTime + std::chrono::duration_cast<UtcTime::duration>(_duration); }

    TimeSpan Duration() const { return _duration; }

    TimeSpan RemainsTime() const; // as of now

    // As of the last tick:
    double SecondsElapsed() const { return _elapsed.count(); }

    float SecondsRemains() const { return GetTotalSecondsFloat(_duration - _elapsed); }

    int Day() const; // counts from 1

    std::string ToString() const;

    // Times as texts, in local time
    static std::string FromDateTimeToString(UtcTime time);
    static bool TryParseDateTimeString(std::string_view text, UtcTime& time);
    static std::string GetNowDateString(float shiftMinutes = 0);
    static double GetNowDateDouble(); // days since the end of 1899, as spreadsheets count them
    static bool IsRunning(std::string_view date, float durationInMinutes); // false if the text is not a time
    static bool IsRunning(double date, float durationInMinutes);

private:
    Routine TickRoutine();
    void Refresh();

    UtcTime _startTime;
    TimeSpan _duration, _elapsed{};
    RoutineHandle _timerRoutine;
};

} // namespace Vantor
