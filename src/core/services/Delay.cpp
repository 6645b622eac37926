#include "core/services/Delay.h"

#include "core/utility/UtilityExtensions.h"

namespace Vantor {

std::function<void()> WhileAlive(const Owner& owner, std::function<void()> action) {
    return [owner = Ref(owner), action = std::move(action)] {
        if (owner && action) action();
    };
}

RoutineHandle Delay::AfterFrames(const Owner& owner, int frames, std::function<void()> action) {
    return _routineHost->StartRoutine([owner = Ref(owner), frames, action = std::move(action)]() -> Routine {
        co_await Frames(frames);
        if (owner && action) action();
    });
}

RoutineHandle Delay::AfterTime(const Owner& owner, float seconds, std::function<void()> action) {
    return Vantor::AfterTime(*_routineHost, seconds, WhileAlive(owner, std::move(action)));
}

RoutineHandle Delay::WaitUntil(const Owner& owner, std::function<bool()> condition, std::function<void()> action) {
    return _routineHost->StartRoutine([owner = Ref(owner), condition = std::move(condition), action = std::move(action)]() -> Routine {
        co_await Until([&] { return !owner || condition(); });
        if (owner && action) action();
    });
}

} // namespace Vantor
