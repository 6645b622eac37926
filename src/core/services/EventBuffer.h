#pragma once

#include <utility>
#include <vector>

namespace Vantor {

// What happened elsewhere, kept in order until its one reader has time for it.
template <class T> class EventBuffer {
public:
    void Add(T event) { _events.push_back(std::move(event)); }

    // Into a list of the reader's own: what comes in while he handles these waits for the next time.
    void Flush(std::vector<T>& buffer) {
        buffer.clear();
        buffer.swap(_events);
    }

private:
    std::vector<T> _events;
};

} // namespace Vantor
