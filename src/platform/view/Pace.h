#pragma once

#include <algorithm>
#include <chrono>

namespace Vantor::Platform {

// The smoothing of the cameras counts frames: there are never more than wanted.
class Pace {
public:
    using Moment = std::chrono::steady_clock::time_point;

    // When the frame after the one that ends now may begin. What one lost by taking too long is not caught up with.
    Moment Next(Moment now, int framesPerSecond) {
        return _next = std::max(_next + std::chrono::nanoseconds(1'000'000'000 / std::max(1, framesPerSecond)), now);
    }

private:
    Moment _next;
};

} // namespace Vantor::Platform
