#pragma once

#include "platform/base/Ref.h"
#include "platform/time/Clock.h"
#include "platform/time/TimeWork.h"

namespace Vantor::Platform {

// One frame as the game runs it, with the parts that matter here.
inline void RunFrame() {
    TimeWork::BeginFrame();
    while (TimeWork::TakeStep()) TimeWork::RunStepRoutines();
    TimeWork::RunTweens();
    TimeWork::RunRoutines();
    TimeWork::RunTasks();
    TimeWork::RunEndOfFrameRoutines();
    TimeWork::FreeStopped();
    Slots::FreeEnded();
}

inline void RunFrames(int count) {
    for (int i = 0; i < count; ++i) RunFrame();
}

struct Someone : Owner {};

} // namespace Vantor::Platform
