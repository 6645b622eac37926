/*
 * Averages the frame rate over a ring of recent frame times, as their number divided by their sum:
 * 60 frames of 0.02 s give 60 / 1.2 = 50. The buffer size must be above 0, because the ring's
 * index is taken modulo it.
 */
#pragma once

#include "core/Core.h"
#include "platform/math/Math.h"

#include <numeric>
#include <vector>

namespace Vantor {

// The average frame rate over the most recent frames.
class FpsCounter {
public:
    explicit FpsCounter(int frameBufferSize) : _size(size_t(frameBufferSize)) { _frames.reserve(_size); }

    void Update(float unscaledDeltaTime) {
        if (_frames.size() < _size)
            _frames.push_back(unscaledDeltaTime);
        else
            _frames[_next] = unscaledDeltaTime;
        _next = (_next + 1) % _size;
        // The first call calculates, the next two return here, and the fourth calculates again.
        if (_updatesLeft-- > 0) return;
        _updatesLeft = UpdateEvery - 1;
        float time = std::accumulate(_frames.begin(), _frames.end(), 0.0f);
        if (time > 0) _average = int(RoundEven(float(_frames.size()) / time));
    }

    int Average() const { return _average; }

private:
    static constexpr int UpdateEvery = 3;
    size_t _size, _next = 0;
    std::vector<float> _frames; // seconds each
    int _updatesLeft = 0, _average = 0;
};

} // namespace Vantor
