#pragma once

#include <utility>
#include <vector>

namespace Vantor {

// A queue of events: a producer pushes them, and one consumer flushes them in its own update.
template <class T> class EventBuffer {
public:
    void Add(T event) { _events.push_back(std::move(event)); }

    // Moves the events into the consumer's list. Events pushed while those are handled wait for the next flush.
    void Flush(std::vector<T>& buffer) {
        buffer.clear();
        buffer.swap(_events);
    }

private:
    std::vector<T> _events;
};

} // namespace Vantor
