#pragma once

#include "core/services/CoroutineHost.h"
#include "core/services/Delay.h"

// Work of a step that goes on when the step is stopped.
namespace Vantor {

// Runs a routine on the level's host and waits for it. It must not be a method of the step, or it would end with it.
inline Routine RunDetached(Routine routine) {
    RoutineHandle running = Services::Get<CoroutineHost>().StartRoutine(std::move(routine));
    if (running.IsRunning()) co_await running;
}

// After so many seconds of game time; at once for 0.
inline void ActAfter(float seconds, std::function<void()> action) {
    if (seconds <= 0) return action();
    auto& delay = Services::Get<Delay>();
    delay.AfterTime(delay, seconds, std::move(action));
}

} // namespace Vantor
