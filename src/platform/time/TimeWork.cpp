#include "platform/time/TimeWork.h"

#include "platform/time/Scheduler.h"
#include "platform/time/TweenList.h"

namespace Vantor::Platform {

void TimeWork::BeginFrame() {
    MoveClocks();
    scheduler.Begin();
}

void TimeWork::RunStepRoutines() { scheduler.RunStepRoutines(); }

void TimeWork::RunTweens() { tweens.Run(); }

void TimeWork::RunRoutines() { scheduler.RunRoutines(); }

void TimeWork::RunEndOfFrameRoutines() { scheduler.RunEndOfFrameRoutines(); }

void TimeWork::FreeStopped() { scheduler.FreeStopped(); }

bool TimeWork::HasStopped() { return scheduler.HasStopped(); }

void TimeWork::SwitchedOff(const Component& host) {
    scheduler.SwitchedOff(host);
    tweens.SwitchedOff(host);
}

void TimeWork::SetUnloading(bool unloading) { scheduler.SetUnloading(unloading); }

void TimeWork::SetFreeingLevel(bool freeing) { scheduler.SetFreeingLevel(freeing); }

} // namespace Vantor::Platform
