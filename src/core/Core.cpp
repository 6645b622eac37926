/*
 * Provides a flag counted by its holders, and two coroutine waits that go by the game clock rather
 * than by a number of frames.
 */
#include "core/Core.h"

#include "platform/time/Clock.h"

namespace Vantor {

Undo Holds::Take() {
    if (++_state->Count == 1 && _state->Changed) _state->Changed(true);
    return Undo([state = _state] {
        if (--state->Count == 0 && state->Changed) state->Changed(false);
    });
}

static constexpr double TimeTolerance = 1e-5; // sums of frame times are not exact

Routine EachFrame(float seconds, Function<void(float)> call) {
    double start = Clock::Time(), passed = 0;
    do {
        co_await NextFrame();
        passed = Clock::Time() - start + TimeTolerance;
        // Zero seconds still give one call with 1, and no division by zero, because the tolerance
        // already puts `passed` above them.
        call(passed < seconds ? static_cast<float>(passed / seconds) : 1);
    } while (passed < seconds);
}

RoutineOf<bool> UntilWithin(float seconds, Function<bool()> condition) {
    double end = Clock::Time() + seconds - TimeTolerance;
    // The condition is tested before the time, so one that comes true in the last frame still
    // counts.
    while (!condition()) {
        if (Clock::Time() >= end) co_return false;
        co_await NextFrame();
    }
    co_return true;
}

} // namespace Vantor
