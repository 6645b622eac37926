#pragma once

#include <algorithm>
#include <chrono>

namespace Vantor::Platform {

// Limits the frame rate. Camera smoothing counts frames, so the game must never run faster than its target.
class Pace {
public:
    using Moment = std::chrono::steady_clock::time_point;

    // Returns when the next frame may begin. Time lost in a slow frame is not made up.
    Moment Next(Moment now, int framesPerSecond) {
        return _next = std::max(_next + std::chrono::nanoseconds(1'000'000'000 / std::max(1, framesPerSecond)), now);
    }

private:
    Moment _next;
};

} // namespace Vantor::Platform
