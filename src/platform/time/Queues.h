#pragma once

#include <cstddef>
#include <cstdint>
#include <vector>

namespace Vantor::Platform {

struct RoutineState;

// A routine's entry in a queue. It becomes stale when the routine stops waiting for what queued it.
struct Place {
    RoutineState* Routine;
    uint64_t Order, Turn;

    bool IsStale() const;
};

// The routines that resume at one point of the frame, in their order.
class Lane {
public:
    void Add(Place place); // resumes in this frame if its turn has not passed

    void AddNext(Place place) { _next.push_back(place); }

    void Begin(); // makes the entries that were added for the next pass due
    Place* Take(); // the next entry, or null
private:
    std::vector<Place> _due, _next;
    size_t _position = 0;
    uint64_t _passed = 0;
    Place _taken{};
};

// The routines that wait for a time. They cost nothing until then.
class Sleepers {
public:
    void Add(double until, Place place);
    void CountStale(); // one of them was stopped
    void WakeDue(double now, Lane& routines, Lane& tasks);

private:
    struct Sleeper {
        double Until;
        Place Sleeping;
    };

    std::vector<Sleeper> _heap; // the earliest on top
    size_t _stale = 0;
};

} // namespace Vantor::Platform
