#pragma once

#include "platform/scene/Object.h"

#include <functional>

namespace Vantor::Platform {

struct App {
    static void RunFrame();
    static void Pause(bool paused);
    static void Quit();
    static inline bool HasEnded = false; // has quit: there are no more frames to run
    static inline int TargetFrameRate = 60;
    static inline bool RunInBackground = false;
    static inline bool UsesStubs = true; // for the outside services
};

// Where in a frame the other parts of the platform do their work, in this order. The game never comes here: it has hooks and routines.
enum class FramePlace : uint8_t {
    Input, // with the clock
    BeforeStep, // each physics step: before the step hooks
    Step, // each physics step: after the hooks and the routines that wait for a step
    AfterSteps, // once a frame, whether or not there was a step: what frames see
    Pointers, // before the frame hooks
    Animation, // after the tasks, before the late hooks
    Layout,
    Drawing,
    End, // before the routines that wait for the end of the frame
};

void AddFrameWork(FramePlace place, void (*work)()); // once a part, from its set-up; several at one place: in the order of adding

} // namespace Vantor::Platform
