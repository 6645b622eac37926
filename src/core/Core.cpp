#include "core/Core.h"

#include "platform/time/Clock.h"

namespace Vantor {

Undo Holds::Take() {
    ++*_count;
    return Undo([count = _count] { --*count; });
}

Routine EachFrame(float seconds, std::function<void(float)> call) {
    float passed = 0;
    do {
        co_await NextFrame();
        passed += Clock::Delta();
        call(passed < seconds ? passed / seconds : 1);
    } while (passed < seconds);
}

RoutineOf<bool> UntilWithin(float seconds, std::function<bool()> condition) {
    for (float left = seconds; !condition(); left -= Clock::Delta()) {
        if (left <= 0) co_return false;
        co_await NextFrame();
    }
    co_return true;
}

} // namespace Vantor
