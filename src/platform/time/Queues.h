#pragma once

#include <cstddef>
#include <cstdint>
#include <vector>

namespace Vantor::Platform {

struct RoutineState;

// A routine in a queue. It goes stale when the routine no longer waits for what put it there.
struct Place {
    RoutineState* Routine;
    uint64_t Order, Turn;

    bool IsStale() const;
};

// One place in the frame where routines go on, in their order.
class Lane {
public:
    void Add(Place place); // goes on in this frame, if its turn is still to come

    void AddNext(Place place) { _next.push_back(place); }

    void Begin(); // what was added for the next time is due
    Place* Take(); // who is next; none: that was all
private:
    std::vector<Place> _due, _next;
    size_t _position = 0;
    uint64_t _passed = 0;
    Place _taken{};
};

// Those who wait for a time. They cost nothing until it has come.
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
