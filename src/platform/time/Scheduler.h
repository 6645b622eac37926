#pragma once

#include "platform/time/Queues.h"
#include "platform/time/Reused.h"
#include "platform/time/Routine.h"

#include <array>
#include <cstddef>
#include <cstdint>
#include <exception>
#include <vector>

namespace Vantor::Platform {

struct Tie;

// One coroutine: a routine, one that a routine awaits, or a task. Its memory is reused, never given back,
// so a queue may still point to it after its end.
struct RoutineState {
    enum class Phase : uint8_t { Made, Running, Ended, Stopped };

    RoutineFrame* Frame = nullptr;
    std::coroutine_handle<> Coroutine;
    Phase Now = Phase::Made;
    uint64_t Number = 0; // among the endings; 0 while nobody has asked for its handle
    Tie* Ties = nullptr; // to those it ends with
    RoutineState* Root = nullptr; // the outermost one; itself, unless it is awaited in place
    RoutineState* Outer = nullptr; // who awaits it
    std::exception_ptr Error;
    void* Closure = nullptr;
    void (*DestroyClosure)(void*) = nullptr;
    RoutineState* NextStopped = nullptr;
    bool IsInside = false; // somebody is standing in its memory

    // Of the outermost one:
    RoutineState* Leaf = nullptr; // the innermost one, where it goes on
    uint64_t Order = 0; // of the starts
    int64_t LastStep = -1; // the frame of it
    bool IsStepping = false;
    bool IsOurs = false; // started: the scheduler frees it. Else whoever holds the RoutineOf
    bool IsTask = false;
    bool IsSeen = false; // somebody has got its error

    const Wait* Waits = nullptr; // parked there
    uint64_t Turn = 0; // every wait has another number, so queues know what is stale
    Sleepers* Bed = nullptr;
    RoutineState *NextWaiting = nullptr, *PreviousWaiting = nullptr; // for the same end
    std::exception_ptr WaitError;
};

// Between a routine and an owner that it ends with.
struct Tie {
    RoutineState* Routine = nullptr;
    uint64_t Owner = 0;
    const Component* Host = nullptr; // switched off, he ends it too
    Tie *Next = nullptr, *Previous = nullptr; // of the same owner
    Tie* More = nullptr; // of the same routine
};

// Runs the routines and tasks. Each step is a loop that resumes the innermost coroutine until one parks at a wait: every co_await and
// every end comes back to that loop, so a coroutine that was stopped meanwhile is simply not resumed any more.
class Scheduler {
public:
    // The life of a coroutine
    RoutineState& Make(RoutineFrame& frame);
    void Forget(RoutineState& state); // its frame is being destroyed
    void Release(RoutineState& state); // who held it from outside doesn't any more
    uint64_t NumberOf(RoutineState& state); // among the endings; 0 when it is over
    RoutineHandle HandleOf(RoutineState& state);
    void TieTo(RoutineState& state, const Owner& owner, const Component* host);
    RoutineHandle Start(Owner& owner, Routine routine);
    bool StepByHand(RoutineState& state);
    void Finish(RoutineState& state);
    void BeginTask(RoutineState& state);

    // From inside the running one
    RoutineState& Current() { return *_current; }

    void Park(const Wait& wait);
    void Await(RoutineState* inner);
    void EndCurrent();

    // Ends before their time
    void Stop(RoutineState& state);
    void StopAllOf(const Owner& owner);
    void OwnerGone(const Owner& owner);
    void SwitchedOff(const Component& host);
    void ActUndos(const RoutineState* stopped, const Owner* ended);

    void Interrupt(uint64_t task, std::exception_ptr error); // ends its wait

    void SetUnloading(bool unloading) { _isUnloading = unloading; }

    // The frame
    void Wake(RoutineState& root); // what it waited for is over
    void Begin();
    void RunStepRoutines();

    void RunRoutines() { RunAll(_routines); }

    void RunTasks() { RunAll(_tasks); }

    void RunEndOfFrameRoutines();
    void FreeStopped();
    void Clear();

private:
    Tie*& TiesOf(uint64_t owner);
    void CutTies(RoutineState& state);
    bool MayBegin(RoutineState& state);
    void Step(RoutineState& root);
    void RunAll(Lane& lane);
    void CancelWait(RoutineState& root);
    void Cut(RoutineState& state, RoutineState*& stopped);
    void FinishStopping(RoutineState* stopped, const Owner* ended = nullptr);
    template <class F> void StopThose(const Owner& owner, F isMeant);
    void LogFailure(const RoutineState& state);

    Reused<RoutineState> _states;
    Reused<Tie> _ties;
    std::vector<Tie*> _tiesOfSlots; // by the number of the owner's slot
    std::vector<RoutineState*> _stopped; // freed at the end of the frame
    bool _isUnloading = false;

    RoutineState* _current = nullptr;
    uint64_t _lastOrder = 0, _lastTurn = 0;
    Lane _routines, _tasks, _steps, _ends;
    Sleepers _byFrame, _byTime, _byRealTime;
    std::array<std::exception_ptr, 16> _logged; // the latest
    size_t _loggedCount = 0;
};

extern Scheduler& scheduler;

} // namespace Vantor::Platform
