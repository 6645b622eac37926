/*
 * Passes the frame loop's calls on to the scheduler. BeginFrame also moves the clocks, and does so
 * first, so that the scheduler begins the frame with the new times.
 */
#include "platform/time/TimeWork.h"

#include "platform/time/Scheduler.h"

namespace Vantor::Platform {

void TimeWork::BeginFrame() {
    MoveClocks();
    scheduler.Begin();
}

void TimeWork::RunStepRoutines() { scheduler.RunStepRoutines(); }

void TimeWork::RunRoutines() { scheduler.RunRoutines(); }

void TimeWork::RunEndOfFrameRoutines() { scheduler.RunEndOfFrameRoutines(); }

void TimeWork::FreeStopped() { scheduler.FreeStopped(); }

bool TimeWork::HasStopped() { return scheduler.HasStopped(); }

void TimeWork::SetUnloading(bool unloading) { scheduler.SetUnloading(unloading); }

void TimeWork::SetFreeingLevel(bool freeing) { scheduler.SetFreeingLevel(freeing); }

} // namespace Vantor::Platform
