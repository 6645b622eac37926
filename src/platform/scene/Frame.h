#pragma once

#include "platform/scene/Object.h"

#include <functional>

namespace Vantor::Platform {

// The frame loop. The program's main loop and the tests call it.
struct App {
    static void RunFrame();
    static void Pause(bool paused);
    static void Quit();
    static inline bool HasEnded = false; // the app has quit, and no more frames may run
    static inline int TargetFrameRate = 60;
    static inline bool RunInBackground = false;
};

// The points in a frame at which the platform's modules run, in order. Game code uses hooks and routines instead.
enum class FramePlace : uint8_t {
    Input, // with the clock
    BeforeStep, // each physics step: before the step hooks
    Step, // each physics step: after the hooks and the routines that wait for a step
    AfterSteps, // once a frame, with or without a step: updates the poses that frames see
    Pointers, // before the frame hooks
    Animation, // after the tasks, before the late hooks
    Layout,
    Drawing,
    End, // before the routines that wait for the end of the frame
};

void AddFrameWork(FramePlace place, void (*work)()); // a module calls it once; work at one place runs in the order of adding

} // namespace Vantor::Platform
