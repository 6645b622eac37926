#pragma once

#include "platform/base/Ref.h"

namespace Vantor::Platform {

// The calls that the frame loop and the scenes make into the time module. Internal to the platform.
struct TimeWork {
    // A tolerance in seconds. Sums of deltas are inexact, so without it a wait of whole frames would often take one frame more.
    static constexpr double Tolerance = 1e-5;

    static void BeginFrame(); // moves the clocks on
    static double MoveWallClocks(); // only those that also run while the game is put away; returns the seconds that have passed
    static bool TakeStep(); // whether another physics step is due in this frame; called until false
    static float StepFraction(); // 0 to 1: how far the frame lies behind the last step, for blended poses
    static void RunStepRoutines();
    static void RunRoutines();
    static void RunTasks(); // and what was posted to the main thread
    static void RunEndOfFrameRoutines();
    static void FreeStopped(); // the frames of stopped routines, before destroyed objects
    static bool HasStopped(); // since the last FreeStopped

    static void RestartLevelTime(); // called by Scenes::SetActive
    static void SetUnloading(bool unloading); // while a level unloads, the Undos of its routines and owners are dropped
    static void SetFreeingLevel(bool freeing); // and all that are left, wherever they are kept, while its memory is freed

private:
    static void MoveClocks();
};

} // namespace Vantor::Platform
