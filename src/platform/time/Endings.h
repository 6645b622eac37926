#pragma once

#include <cstdint>
#include <exception>

namespace Vantor::Platform {

struct RoutineState;

// Tracks things that end once and can be awaited: routines, tweens, tasks, scene loads. Internal to the platform.
// Get a number from Begin, hand out Wait(Wait::Kind::End, 0, number), and call End when the thing is over to wake the waiters.
class Endings {
public:
    static uint64_t Begin(void* thing = nullptr); // unique; never reused
    static bool IsOver(uint64_t number); // 0 counts as over
    static void End(uint64_t number, std::exception_ptr error = {}); // the waiters get the error

    static void WakeWaiting(uint64_t number); // resumes the waiters although the thing is not over

    template <class T> static T* Find(uint64_t number) { return static_cast<T*>(FindThing(number)); } // null once it is over

    static std::exception_ptr ErrorOf(uint64_t number); // only the last few hundred failures are remembered

private:
    friend class Scheduler;
    static void* FindThing(uint64_t number);
    static RoutineState*& WaitingFor(uint64_t number);
};

} // namespace Vantor::Platform
