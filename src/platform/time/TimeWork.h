#pragma once

#include "platform/base/Ref.h"

namespace Vantor::Platform {

class Component;

// What the frame and the scenes ask of time. The game never comes here.
struct TimeWork {
    // Sums of deltas are not exact: without these seconds, what lasts whole frames would often take one more.
    static constexpr double Tolerance = 1e-5;

    static void BeginFrame(); // moves the clocks on
    static bool TakeStep(); // is another physics step due in this frame? Asked until it says no
    static float StepFraction(); // 0 to 1: how far the frame lies behind the last step, for blended poses
    static void RunStepRoutines();
    static void RunTweens();
    static void RunRoutines();
    static void RunTasks(); // and what was posted to the main thread
    static void RunEndOfFrameRoutines();
    static void FreeStopped(); // the frames of stopped routines, before destroyed objects

    static void RestartLevelTime(); // Scenes::SetActive
    static void SwitchedOff(const Component& host); // ends what it hosts, and the tweens bound so
    static void SetUnloading(bool unloading); // while a level goes, nothing is switched back on

private:
    static void MoveClocks();
};

} // namespace Vantor::Platform
