#pragma once

#include <ctime>
#include <functional>

namespace Vantor {

inline double ProcessorSeconds() { // of this thread: others may be busy, too
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) * 1e-9;
}

inline double MicrosecondsPerFrame(int frames, const std::function<void()>& frame) {
    double start = ProcessorSeconds();
    for (int i = 0; i < frames; ++i) frame();
    return (ProcessorSeconds() - start) * 1e6 / frames;
}

} // namespace Vantor
