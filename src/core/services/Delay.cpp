/*
 * Each delay is a routine on the host component that waits, checks that the owner still exists and
 * then runs the action.
 */
#include "core/services/Delay.h"

#include "platform/time/Routine.h"

namespace Vantor {

Routine InvokeAfter(Ref<const Owner> owner, float seconds, Function<void()> action) {
    co_await Seconds(seconds);
    if (owner && action) action();
}

RoutineHandle Delay::AfterFrames(const Owner& owner, int frames, Function<void()> action) {
    // The coroutine reads the captures after its wait, so the lambda that holds them is passed on,
    // not just its Routine.
    return _routineHost->StartRoutine([owner = Ref(owner), frames, action = std::move(action)]() -> Routine {
        co_await Frames(frames);
        if (owner && action) action();
    });
}

RoutineHandle Delay::AfterTime(const Owner& owner, float seconds, Function<void()> action) {
    return _routineHost->StartRoutine(InvokeAfter(owner, seconds, std::move(action)));
}

RoutineHandle Delay::WaitUntil(const Owner& owner, Function<bool()> condition, Function<void()> action) {
    return _routineHost->StartRoutine([owner = Ref(owner), condition = std::move(condition), action = std::move(action)]() -> Routine {
        // The owner is tested first, so the condition is not called once the owner is gone.
        co_await Until([&] { return !owner || condition(); });
        if (owner && action) action();
    });
}

} // namespace Vantor
