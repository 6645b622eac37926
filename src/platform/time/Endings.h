#pragma once

#include <cstdint>
#include <exception>

namespace Vantor::Platform {

struct RoutineState;

// Whatever ends once and can be waited for: routines, tweens, tasks, loads of scenes. Only the platform's own parts come here.
// Take a number with Begin, give out Wait(Wait::Kind::End, 0, number), and call End when it is over: that wakes who waits.
class Endings {
public:
    static uint64_t Begin(void* thing = nullptr); // never given out twice
    static bool IsOver(uint64_t number); // 0 is over
    static void End(uint64_t number, std::exception_ptr error = {}); // who waits gets the error

    static void WakeWaiting(uint64_t number); // who waits goes on, though it is not over for good

    template <class T> static T* Find(uint64_t number) { return static_cast<T*>(FindThing(number)); } // none when it is over

    static std::exception_ptr ErrorOf(uint64_t number); // of what is over; the last few hundred failures are remembered

private:
    friend class Scheduler;
    static void* FindThing(uint64_t number);
    static RoutineState*& WaitingFor(uint64_t number);
};

} // namespace Vantor::Platform
