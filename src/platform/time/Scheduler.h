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

// The state of one coroutine: a routine, an awaited routine or a task. Its memory is reused but never freed,
// so a queue may still point to it after it has ended.
struct RoutineState {
    enum class Phase : uint8_t { Made, Running, Ended, Stopped };

    RoutineFrame* Frame = nullptr;
    std::coroutine_handle<> Coroutine;
    Phase Now = Phase::Made;
    uint64_t Number = 0; // its number in Endings; 0 until a handle is requested
    Tie* Ties = nullptr; // to the owners that it ends with
    RoutineState* Root = nullptr; // the outermost one; itself, unless it is awaited in place
    RoutineState* Outer = nullptr; // the coroutine that awaits it
    std::exception_ptr Error;
    void* Closure = nullptr;
    void (*DestroyClosure)(void*) = nullptr;
    RoutineState* NextStopped = nullptr;
    bool IsInside = false; // its frame is executing

    // Only used in the outermost coroutine:
    RoutineState* Leaf = nullptr; // the innermost one, which is resumed
    uint64_t Order = 0; // the order in which the routines were started
    int64_t LastStep = -1; // the frame of its latest step
    bool IsStepping = false;
    bool IsOurs = false; // started, so the scheduler frees it; else its RoutineOf does
    bool IsTask = false;
    bool IsSeen = false; // its error has been observed

    const Wait* Waits = nullptr; // what it is suspended on
    uint64_t Turn = 0; // every wait has another number, so queues know what is stale
    Sleepers* Bed = nullptr;
    RoutineState *NextWaiting = nullptr, *PreviousWaiting = nullptr; // the list of routines that await the same ending
    std::exception_ptr WaitError;
};

// Links a routine to an owner that it ends with.
struct Tie {
    RoutineState* Routine = nullptr;
    uint64_t Owner = 0;
    const Platform::Owner* Host = nullptr; // switching the host off also ends the routine
    Tie *Next = nullptr, *Previous = nullptr; // of the same owner
    Tie* More = nullptr; // of the same routine
};

// Is told of each turn that a frame gives to a routine, so that a measurement can leave some routines out.
struct IRoutineWatcher {
    virtual ~IRoutineWatcher() = default;
    virtual void BeforeTurn(const char* file) = 0; // the source file of the outermost routine
    virtual void AfterTurn() = 0;
};

// Runs the routines and tasks. A step resumes the innermost coroutine in a loop until one suspends on a wait. Every co_await and
// every end returns to that loop, so a coroutine that was stopped meanwhile is simply not resumed again.
class Scheduler {
public:
    // The life of a coroutine
    RoutineState& Make(RoutineFrame& frame);
    void Forget(RoutineState& state); // its frame is being destroyed
    void Release(RoutineState& state); // its outside holder has dropped it
    uint64_t NumberOf(RoutineState& state); // its number in Endings; 0 when it is over
    RoutineHandle HandleOf(RoutineState& state);
    void TieTo(RoutineState& state, const Owner& owner, bool isHost);
    RoutineHandle Start(Owner& owner, Routine routine);
    bool StepByHand(RoutineState& state);
    void Finish(RoutineState& state);
    void BeginTask(RoutineState& state);

    // Called from inside the running coroutine
    RoutineState& Current() { return *_current; }

    void Park(const Wait& wait);
    void Await(RoutineState* inner);
    void EndCurrent();

    // Stopping
    void Stop(RoutineState& state);
    void StopAllOf(const Owner& owner);
    void OwnerGone(const Owner& owner);
    void SwitchedOff(const Owner& host);
    void ActUndos(const RoutineState* stopped, const Owner* ended);

    void Interrupt(uint64_t task, std::exception_ptr error); // ends its wait

    void SetUnloading(bool unloading) { _isUnloading = unloading; }

    void SetFreeingLevel(bool freeing) { _isUnloading = _isFreeingLevel = freeing; }

    bool IsFreeingLevel() const { return _isFreeingLevel; }

    void SetWatcher(IRoutineWatcher* watcher) { _watcher = watcher; }

    // The frame
    void Wake(RoutineState& root); // its wait is over
    void Begin();
    void RunStepRoutines();

    void RunRoutines() { RunAll(_routines); }

    void RunTasks() { RunAll(_tasks); }

    void RunEndOfFrameRoutines();
    void FreeStopped();

    bool HasStopped() const { return !_stopped.empty(); }

    void Clear();

private:
    Tie*& TiesOf(uint64_t owner);
    void CutTies(RoutineState& state);
    bool MayBegin(RoutineState& state);
    void Step(RoutineState& root);
    void RunAll(Lane& lane);
    void TakeTurn(Lane& lane, Place& place);
    void CancelWait(RoutineState& root);
    void Cut(RoutineState& state, RoutineState*& stopped);
    void FinishStopping(RoutineState* stopped, const Owner* ended = nullptr);
    template <class F> void StopThose(const Owner& owner, F isMeant);
    void LogFailure(const RoutineState& state);

    Reused<RoutineState> _states;
    Reused<Tie> _ties;
    std::vector<Tie*> _tiesOfSlots; // by the number of the owner's slot
    std::vector<RoutineState*> _stopped; // freed at the end of the frame
    bool _isUnloading = false, _isFreeingLevel = false;
    IRoutineWatcher* _watcher = nullptr;

    RoutineState* _current = nullptr;
    uint64_t _lastOrder = 0, _lastTurn = 0;
    Lane _routines, _tasks, _steps, _ends;
    Sleepers _byFrame, _byTime, _byRealTime;
    std::array<std::exception_ptr, 16> _logged; // the most recently logged errors
    size_t _loggedCount = 0;
};

extern Scheduler& scheduler;

} // namespace Vantor::Platform
