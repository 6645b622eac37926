/*
 * Decides which routine resumes next. A Lane hands out one pass of entries by rising Order while
 * it gathers those for the next; Sleepers keep timed waits in a heap and move them to a lane when
 * due. A stopped wait isn't searched for: its Turn no longer matches, and it is dropped when met.
 */
#include "platform/time/Queues.h"

#include "platform/time/Scheduler.h"

#include <algorithm>
#include <functional>
#include <limits>

namespace Vantor::Platform {

bool Place::IsStale() const { return Routine->Turn != Turn; }

void Lane::Add(Place place) {
    // Once Take has returned order 5, an entry with 7 still joins this pass, but one with 3 or 5
    // waits for the next.
    if (place.Order <= _passed)
        _next.push_back(place);
    else
        _due.insert(
            std::ranges::upper_bound(_due.begin() + static_cast<ptrdiff_t>(_position), _due.end(), place.Order, {}, &Place::Order), place);
}

void Lane::Begin() {
    if (_due.empty())
        std::swap(_due, _next);
    else
        _due.insert(_due.end(), _next.begin(), _next.end());
    _next.clear();
    _position = 0;
    _passed = 0;
    // Routines that wait frame by frame are already in order. Those that have just woken follow them.
    auto woken = std::ranges::is_sorted_until(_due, {}, &Place::Order);
    // Only the unordered tail is sorted and then merged: 2 5 9 4 1 becomes 2 5 9 1 4, then 1 2 4 5
    // 9.
    std::ranges::sort(woken, _due.end(), {}, &Place::Order);
    std::ranges::inplace_merge(_due, woken, {}, &Place::Order);
}

Place* Lane::Take() {
    while (_position < _due.size()) {
        // The entry is copied because Add may move _due while the caller still uses the pointer,
        // which holds until the next Take.
        _taken = _due[_position++];
        _passed = _taken.Order;
        if (!_taken.IsStale()) return &_taken;
    }
    _due.clear();
    _position = 0;
    _passed = std::numeric_limits<uint64_t>::max();
    return nullptr;
}

void Sleepers::Add(double until, Place place) {
    _heap.push_back({until, place});
    std::ranges::push_heap(_heap, std::greater(), &Sleeper::Until);
}

void Sleepers::CountStale() {
    // The heap is cleared only when more than half is stale: of 10 entries, at the sixth. The
    // stopped entry must be stale before this call.
    if (++_stale * 2 <= _heap.size()) return;
    std::erase_if(_heap, [](const Sleeper& sleeper) { return sleeper.Sleeping.IsStale(); });
    std::ranges::make_heap(_heap, std::greater(), &Sleeper::Until);
    _stale = 0;
}

void Sleepers::WakeDue(double now, Lane& routines, Lane& tasks) {
    while (!_heap.empty() && _heap.front().Until <= now) {
        Place woken = _heap.front().Sleeping;
        std::ranges::pop_heap(_heap, std::greater(), &Sleeper::Until);
        _heap.pop_back();
        if (woken.IsStale()) {
            // CountStale had counted this entry, and it has now left the heap.
            --_stale;
            continue;
        }
        woken.Routine->Bed = nullptr;
        (woken.Routine->IsTask ? tasks : routines).AddNext(woken);
    }
}

} // namespace Vantor::Platform
