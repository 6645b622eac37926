#pragma once

#include <csignal>

namespace Vantor::Platform {

// The frame loop. The program's main loop and the tests call it.
struct App {
    static void RunFrame();
    static void Pause(bool paused);
    static void Quit();
    static inline bool HasEnded = false; // the app has quit, and no more frames may run
    static inline int TargetFrameRate = 60;
    static inline bool RunInBackground = false;
    static inline volatile std::sig_atomic_t IsAskedToEnd = 0; // by a signal
};

} // namespace Vantor::Platform
