#include "core/services/Delay.h"

namespace Vantor {

RoutineHandle Delay::AfterFrames(int frames, std::function<void()> action) {
    return _routineHost->StartRoutine([frames, action = std::move(action)]() -> Routine {
        co_await Frames(frames);
        if (action) action();
    });
}

RoutineHandle Delay::AfterTime(float seconds, std::function<void()> action) {
    return _routineHost->StartRoutine([seconds, action = std::move(action)]() -> Routine {
        co_await Seconds(seconds);
        if (action) action();
    });
}

RoutineHandle Delay::AfterTime(float seconds, std::function<void()> action, const Component& user) {
    return AfterTime(seconds, [user = Ref(user), action = std::move(action)] {
        if (user && action) action();
    });
}

RoutineHandle Delay::WaitUntil(std::function<bool()> condition, std::function<void()> action) {
    return _routineHost->StartRoutine([condition = std::move(condition), action = std::move(action)]() -> Routine {
        co_await Until(condition);
        if (action) action();
    });
}

} // namespace Vantor
