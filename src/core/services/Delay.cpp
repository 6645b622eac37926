#include "core/services/Delay.h"

#include "core/utility/UtilityExtensions.h"

namespace Vantor {

RoutineHandle Delay::AfterFrames(int frames, std::function<void()> action) {
    return Vantor::AfterFrames(*_routineHost, frames, std::move(action));
}

RoutineHandle Delay::AfterTime(float seconds, std::function<void()> action) {
    return Vantor::AfterTime(*_routineHost, seconds, std::move(action));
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
