#pragma once

#include "cameras/scripted/CameraAnchorService.h"
#include "core/services/CoroutineHost.h"
#include "core/services/Delay.h"

// Helpers for work that must continue after its step is stopped.
namespace Vantor {

// Runs a routine on the CoroutineHost and waits for it. The routine must not be a method of the step, or it would be stopped with the step.
inline Routine RunDetached(Routine routine) {
    RoutineHandle running = Services::Get<CoroutineHost>().StartRoutine(std::move(routine));
    if (running.IsRunning()) co_await running;
}

// Flies the camera to an anchor, stays there for `seconds` and flies back. Run it detached: a look that is cut short would leave the
// player without control.
inline Routine LookAtAnchorRoutine(std::string anchorId, float seconds) {
    auto& camera = Services::Get<CameraAnchorService>();
    co_await camera.LookGranularRoutine(anchorId);
    co_await Seconds(seconds);
    co_await camera.ReturnRoutine();
}

// Calls the action after a delay in game time, or immediately for 0.
inline void ActAfter(float seconds, Function<void()> action) {
    if (seconds <= 0) return action();
    auto& delay = Services::Get<Delay>();
    delay.AfterTime(delay, seconds, std::move(action));
}

} // namespace Vantor
