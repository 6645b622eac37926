/*
 * Builds the prefixed text of log lines, wraps colored ones in markup and reports a timer's result
 * when its scope ends. Colored lines and timings both go on to the plain DLog::Log, which applies
 * the level filter.
 */
#include "core/logging/Logger.h"

#include "core/geometry/ColorExtensions.h"
#include "platform/time/Clock.h"

namespace Vantor {

using namespace std::chrono;

std::string FormatLogMessage(std::string_view tag, std::string_view message) {
    auto now = Clock::DeviceLocal();
    // Taking away the last midnight leaves the time of day, which hh_mm_ss splits into its parts.
    hh_mm_ss clock(now - floor<days>(now));
    std::string time = Format("{0:00}:{1:00}:{2:00}.{3:000}", clock.hours().count(), clock.minutes().count(), clock.seconds().count(),
        clock.subseconds().count());
    if (!IsMainThread()) return Format("[{0}] {1} (non-main thread): {2}", tag, time, message);
    return Format("[{0}] {1} (frame={2}): {3}", tag, time, Clock::Frame(), message);
}

void DLog::Log(std::string_view text, Color color, Level level, const Owner* context) {
    if (DeveloperSwitch::IsOn()) Log(Format("<color=#{0}>{1}</color>", ToHex(color), text), level, context);
}

TimerScope::~TimerScope() {
    DLog::Log(Format("{0}: {1:F1} ms", _name, duration<double, std::milli>(steady_clock::now() - _startTime).count()));
}

} // namespace Vantor
