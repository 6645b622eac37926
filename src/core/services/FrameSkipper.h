#pragma once

namespace Vantor {

// Spreads the periodic work of many objects over the frames: each new skipper gets the next phase.
class FrameSkipper {
public:
    // Called once a tick: true once in `oncePerFrame` calls.
    bool IncrementAndCheck(int oncePerFrame) {
        if (!_initted) Init(oncePerFrame);
        _number = _number >= WrapsAfter ? 0 : _number + 1;
        return _number % oncePerFrame == _shift % oncePerFrame; // the period may change between calls
    }

private:
    static constexpr int WrapsAfter = 100000;

    void Init(int oncePerFrame) {
        _shift = _counter % oncePerFrame;
        _counter = _counter >= WrapsAfter ? 0 : _counter + 1;
        _initted = true;
    }

    static inline int _counter = 0;
    int _shift = 0;
    int _number = 0;
    bool _initted = false;
};

} // namespace Vantor
