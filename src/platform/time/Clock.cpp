/*
 * Advances the game's clocks once per frame and answers questions about them from one shared
 * Clocks object. MoveClocks gets the passed time from MoveWallClocks, limits and scales it, and
 * adds it up. TakeStep then pays physics steps out of the scaled time that has gathered, and
 * StepFraction tells how far the rest reaches into the next step.
 */
#include "platform/time/Clock.h"

#include "platform/base/Reset.h"
#include "platform/time/TimeWork.h"

#include <algorithm>
#include <ctime>

namespace Vantor::Platform {

using std::chrono::duration;
using std::chrono::system_clock;

namespace {

constexpr double LongestDelta = 0.1; // seconds; limits the jump after a hitch or a phone call

system_clock::duration ToSystem(double seconds) { return duration_cast<system_clock::duration>(duration<double>(seconds)); }

// Seconds since the device's start; goes on while the app, or the device, sleeps.
double Uptime() {
    timespec now;
    clock_gettime(CLOCK_BOOTTIME, &now);
    return static_cast<double>(now.tv_sec) + static_cast<double>(now.tv_nsec) * 1e-9;
}

struct Clocks {
    int64_t frame = 0;
    float scale = 1, delta = 0, realDelta = 0, fixedDelta = 0, fixedStep = 0.02f;
    double time = 0, unscaledTime = 0, levelStart = 0, realTime = 0, notStepped = 0;
    double lastUptime = Uptime();
    system_clock::time_point utc = system_clock::now();
    system_clock::duration utcShift{}; // the offset from the device's clock that a test has set
};

Renewed<Clocks> clocks;

} // namespace

double TimeWork::MoveWallClocks() {
    double uptime = Uptime();
    // A fixed delta replaces the measured time. lastUptime moves on all the same, so the return to
    // measured time doesn't count the whole fixed stretch as one frame.
    double passed = clocks.fixedDelta > 0 ? static_cast<double>(clocks.fixedDelta) : uptime - clocks.lastUptime;
    clocks.lastUptime = uptime;
    clocks.utc = clocks.fixedDelta > 0 ? clocks.utc + ToSystem(passed) : system_clock::now() + clocks.utcShift;
    clocks.realTime += passed;
    return passed;
}

void TimeWork::MoveClocks() {
    double passed = MoveWallClocks();
    ++clocks.frame;
    // Only the frame's delta is limited. After a pause of 3 seconds realTime has gained 3, but
    // unscaledTime gains 0.1 and, at a scale of 0.5, time gains 0.05.
    clocks.realDelta = static_cast<float>(std::clamp(passed, 0.0, LongestDelta));
    clocks.delta = clocks.realDelta * clocks.scale;
    clocks.unscaledTime += static_cast<double>(clocks.realDelta);
    clocks.time += static_cast<double>(clocks.delta);
    clocks.notStepped += static_cast<double>(clocks.delta);
}

bool TimeWork::TakeStep() {
    // Each call takes at most one step: with a step of 0.02 and 0.05 gathered, two calls return
    // true and 0.01 is left, a StepFraction of 0.5. Tolerance lets a step through when rounding
    // leaves the sum just short. Frozen time takes no step, whatever is left over.
    if (clocks.delta == 0 || clocks.notStepped < static_cast<double>(clocks.fixedStep) - Tolerance) return false;
    clocks.notStepped -= static_cast<double>(clocks.fixedStep);
    return true;
}

// The rest can be slightly below 0 after a step taken within Tolerance, or above a whole step
// while steps are still due, hence the clamp.
float TimeWork::StepFraction() { return std::clamp(static_cast<float>(clocks.notStepped) / clocks.fixedStep, 0.0f, 1.0f); }

void TimeWork::RestartLevelTime() { clocks.levelStart = clocks.time; }

int64_t Clock::Frame() { return clocks.frame; }

float Clock::Delta() { return clocks.delta; }

float Clock::RealDelta() { return clocks.realDelta; }

float Clock::FixedStep() { return clocks.fixedStep; }

// The step must stay above 0: StepFraction divides by it, and TakeStep would never use up the
// gathered time.
void Clock::SetFixedStep(float seconds) { clocks.fixedStep = std::max(seconds, 0.001f); }

float Clock::Scale() { return clocks.scale; }

// A negative scale becomes 0, so scaled time can stop but not run backwards.
void Clock::SetScale(float scale) { clocks.scale = std::max(scale, 0.0f); }

double Clock::Time() { return clocks.time; }

double Clock::UnscaledTime() { return clocks.unscaledTime; }

double Clock::TimeOf(TimeKind kind) { return kind == TimeKind::Scaled ? Time() : UnscaledTime(); }

double Clock::LevelTime() { return clocks.time - clocks.levelStart; }

double Clock::RealTime() { return clocks.realTime; }

system_clock::time_point Clock::DeviceUtc() { return clocks.utc; }

std::chrono::local_time<std::chrono::milliseconds> Clock::DeviceLocal() {
    time_t seconds = system_clock::to_time_t(clocks.utc);
    tm local{};
    localtime_r(&seconds, &local);
    auto sinceEpoch = floor<std::chrono::milliseconds>(clocks.utc.time_since_epoch());
    // The zone's offset at that moment, summer time included, is added to the UTC time; two hours
    // east of UTC it is 7200 seconds.
    return std::chrono::local_time<std::chrono::milliseconds>(sinceEpoch + std::chrono::seconds(local.tm_gmtoff));
}

void Clock::UseFixedDelta(float seconds) { clocks.fixedDelta = seconds; }

bool Clock::HasFixedDelta() { return clocks.fixedDelta > 0; }

void Clock::SetDeviceUtc(system_clock::time_point now) {
    clocks.utc = now;
    // The shift lets later frames run on from the set time at the pace of the device's clock.
    clocks.utcShift = now - system_clock::now();
}

} // namespace Vantor::Platform
