/*
 * Runs coroutines step by step and decides when each one goes on. Start and BeginTask take the
 * first step; inside a step, Park records what the coroutine waits for and queues its root in a
 * lane, among the sleepers or at an ending. Begin moves due sleepers into the lanes, and the Run
 * methods give out the turns. Stopping has two phases: Cut marks and unlinks without running game
 * code, then FinishStopping runs the undos and passes the frames that the scheduler owns to
 * FreeStopped.
 */
#include "platform/time/Scheduler.h"

#include "platform/base/Log.h"
#include "platform/base/Reset.h"
#include "platform/time/Endings.h"
#include "platform/time/TimeWork.h"

#include <algorithm>
#include <string>
#include <utility>

namespace Vantor::Platform {

using Phase = RoutineState::Phase;

// Never destroyed: owners may die after this file's statics.
Scheduler& scheduler = *new Scheduler;

[[maybe_unused]] static const bool isSetUp = [] {
    OnReset([] { scheduler.Clear(); });
    Slots::SetCutters(
        Slots::HasRoutines, [](const Owner& owner) { scheduler.OwnerGone(owner); }, [](const Owner& host) { scheduler.SwitchedOff(host); });
    Slots::SetCutters(Slots::HasUndos, [](const Owner& owner) { scheduler.ActUndos(nullptr, &owner); });
    return true;
}();

// The life of a coroutine

RoutineState& Scheduler::Make(RoutineFrame& frame) {
    RoutineState& state = _states.Take();
    state.Frame = &frame;
    return state;
}

// Ends the number even if the coroutine never got to its end, so that handles to it count as
// finished. The closure is kept until now because the body may use its captures for as long as the
// frame exists.
void Scheduler::Forget(RoutineState& state) {
    CutTies(state);
    Endings::End(state.Number);
    if (state.Closure) state.DestroyClosure(state.Closure);
    _states.GiveBack(state);
}

void Scheduler::Release(RoutineState& state) {
    if (state.IsTask && state.Now == Phase::Running) { // a dropped task keeps running
        // No holder is left to destroy the frame, so Step does it when the task ends.
        state.IsOurs = true;
        return;
    }
    if (state.IsTask && state.Error && !state.IsSeen) LogFailure(state);
    if (state.Now == Phase::Running) Stop(state);
    // A coroutine may only be destroyed while it is suspended, so a frame that is executing waits
    // for FreeStopped.
    if (state.IsInside) // dropped during its own step
        _stopped.push_back(&state);
    else
        state.Coroutine.destroy();
}

uint64_t Scheduler::NumberOf(RoutineState& state) {
    if (!state.Number && (state.Now == Phase::Made || state.Now == Phase::Running)) state.Number = Endings::Begin(&state);
    return state.Number;
}

RoutineHandle Scheduler::HandleOf(RoutineState& state) {
    RoutineHandle handle;
    handle._identity = NumberOf(state);
    return handle;
}

// The low 32 bits of an identity choose the list. Slot 5000 in an empty table makes it 9096
// entries long; up to the reserved 1048576 entries, growing moves nothing.
Tie*& Scheduler::TiesOf(uint64_t owner) {
    auto slot = static_cast<uint32_t>(owner);
    if (slot >= _tiesOfSlots.size()) {
        _tiesOfSlots.reserve(1 << 20); // moving a long list costs a frame, and unused memory costs nothing: its pages come on first use
        _tiesOfSlots.resize(slot + 4096);
    }
    return _tiesOfSlots[slot];
}

// Keeps one tie per owner: a second call can turn a plain tie into a host tie, but not back. A new
// tie becomes the head of both the owner's list and the routine's list.
void Scheduler::TieTo(RoutineState& state, const Owner& owner, bool isHost) {
    if (owner.IsGone()) {
        Stop(state);
        return;
    }
    for (Tie* tie = state.Ties; tie; tie = tie->More) {
        if (tie->Owner != owner.Identity()) continue;
        if (isHost) tie->Host = &owner;
        return;
    }
    Tie*& first = TiesOf(owner.Identity());
    Tie& tie = _ties.Take();
    tie = {&state, owner.Identity(), isHost ? &owner : nullptr, first, nullptr, state.Ties};
    if (first) first->Previous = &tie;
    first = &tie;
    state.Ties = &tie;
    Slots::Mark(owner.Identity(), Slots::HasRoutines);
}

void Scheduler::CutTies(RoutineState& state) {
    while (Tie* tie = state.Ties) {
        state.Ties = tie->More;
        if (tie->Next) tie->Next->Previous = tie->Previous;
        (tie->Previous ? tie->Previous->Next : TiesOf(tie->Owner)) = tie->Next;
        _ties.GiveBack(*tie);
    }
}

// Refuses to start a routine on an inactive host, where it would run on until the host's next deactivation.
bool Scheduler::MayBegin(RoutineState& state) {
    for (Tie* tie = state.Ties; tie; tie = tie->More) {
        if (!tie->Host || tie->Host->MayRunRoutines()) continue;
        LogError(std::string("Not started, its host is switched off: ") + state.Frame->_where.function_name(), tie->Host);
        Stop(state);
        return false;
    }
    return state.Now == Phase::Made || state.Now == Phase::Running;
}

RoutineHandle Scheduler::Start(Owner& owner, Routine routine) {
    if (!routine._coroutine) return {};
    RoutineState& state = routine._coroutine.promise().State();
    // Taken before TieTo, which may stop the routine; once stopped, it would get no number any
    // more.
    RoutineHandle handle = HandleOf(state);
    TieTo(state, owner, true);
    if (!MayBegin(state)) return handle;

    // Empties the holder so that its destructor does not release the coroutine, which the
    // scheduler frees from here on. After the early return above, the holder still releases it.
    routine._coroutine = {};
    state.IsOurs = true;
    state.Order = ++_lastOrder;
    state.LastStep = Clock::Frame();
    Step(state);
    return handle;
}

// A routine that was never started has Order 0, so Park notes its wait but queues nothing, and the
// next call simply goes on past that wait.
bool Scheduler::StepByHand(RoutineState& state) {
    if (state.IsStepping) throw InvalidOperation("A routine can't step itself");
    if (state.Now == Phase::Made && !MayBegin(state)) return false;
    if (state.Now != Phase::Running && state.Now != Phase::Made) return false;
    Step(state);
    if (state.Error) std::rethrow_exception(std::exchange(state.Error, {}));
    return state.Now == Phase::Running;
}

// Asks for the number and not for the phase, because the last step may free the state, which can
// then serve another coroutine. CancelWait makes the place that is still queued stale.
void Scheduler::Finish(RoutineState& state) {
    uint64_t number = state.Number;
    while (!Endings::IsOver(number)) {
        if (state.Root != &state || state.IsStepping || !state.Waits || state.Waits->_kind != Wait::Kind::Frame)
            throw InvalidOperation(
                std::string("Only a routine that waits for frames can be finished at once: ") + state.Frame->_where.function_name());
        CancelWait(state);
        Step(state);
    }
}

void Scheduler::BeginTask(RoutineState& state) {
    state.IsTask = true;
    state.Order = ++_lastOrder;
    Step(state);
}

// Runs one step. Every co_await and every end returns to this loop. A coroutine that was stopped meanwhile is not resumed again; its
// awaiter continues.
void Scheduler::Step(RoutineState& root) {
    if (root.Now == Phase::Made) {
        root.Now = Phase::Running;
        root.Root = root.Leaf = &root;
    }
    // A coroutine can start another one inside its own step, so steps nest and the interrupted
    // coroutine has to become the current one again.
    RoutineState* interrupted = _current;
    root.IsStepping = true;
    root.Waits = nullptr;
    root.Turn = 0;
    // When A awaits B, Await makes B the leaf and the loop resumes B. If B ends without a wait,
    // EndCurrent makes A the leaf again, and A continues within the same step.
    while (root.Now == Phase::Running && !root.Waits) {
        RoutineState& leaf = *root.Leaf;
        _current = &leaf;
        leaf.IsInside = true;
        leaf.Coroutine.resume();
        leaf.IsInside = false;
    }
    root.IsStepping = false;
    _current = interrupted;

    // FinishStopping passes over a root that is stepping, so a stopped one is queued for freeing
    // here. After a destroy, root must not be used.
    if (root.Now == Phase::Running || !root.IsOurs) return;
    if (root.Now == Phase::Stopped)
        _stopped.push_back(&root);
    else
        root.Coroutine.destroy();
}

// Called from inside the running coroutine

void Scheduler::Park(const Wait& wait) {
    if (_current->Now != Phase::Running) return;
    RoutineState& root = *_current->Root;
    // Returning before Waits is set keeps the loop in Step going, so the coroutine continues at
    // once.
    switch (wait._kind) {
    case Wait::Kind::Here: return;
    case Wait::Kind::Frame:
        if (wait._length <= 0) return;
        break;
    case Wait::Kind::End:
        if (Endings::IsOver(wait._thing)) return;
        break;
    default: break;
    }

    root.Waits = &wait;
    root.Turn = ++_lastTurn;
    if (!root.Order) return; // stepped by hand, so it is not queued

    // A routine keeps its start order for every wait. A task takes a new number each time, higher
    // than those given out before.
    Place place{&root, root.IsTask ? ++_lastOrder : root.Order, root.Turn};
    auto sleep = [&](Sleepers& sleepers, double until) {
        root.Bed = &sleepers;
        sleepers.Add(until, place);
    };
    Lane& lane = root.IsTask ? _tasks : _routines;
    switch (wait._kind) {
    case Wait::Kind::Frame:
        // Three frames, asked for in frame 10, sleep until frame 13. A single frame goes straight
        // to the lane.
        if (wait._length > 1)
            sleep(_byFrame, static_cast<double>(Clock::Frame()) + wait._length);
        else
            lane.AddNext(place);
        break;
    case Wait::Kind::Time:
    case Wait::Kind::RealTime:
        // A due time lies earlier by the tolerance, so a frame that falls short by less than that
        // still wakes the routine. Even the shortest wait costs one frame.
        if (wait._length <= TimeWork::Tolerance)
            lane.AddNext(place);
        else if (wait._kind == Wait::Kind::Time)
            sleep(_byTime, Clock::Time() + wait._length - TimeWork::Tolerance);
        else
            sleep(_byRealTime, Clock::UnscaledTime() + wait._length - TimeWork::Tolerance);
        break;
    case Wait::Kind::PhysicsStep: _steps.AddNext(place); break;
    case Wait::Kind::EndOfFrame: _ends.AddNext(place); break;
    case Wait::Kind::End: {
        RoutineState*& waiting = Endings::WaitingFor(wait._thing);
        root.NextWaiting = waiting;
        if (waiting) waiting->PreviousWaiting = &root;
        waiting = &root;
        break;
    }
    case Wait::Kind::Condition: lane.AddNext(place); break;
    case Wait::Kind::Here: break;
    }
}

void Scheduler::Await(RoutineState* inner) {
    if (!inner || _current->Now != Phase::Running) return;
    // Thrown while the awaiter suspends, so it surfaces at the awaiter's own co_await.
    if (inner->Now == Phase::Running) throw InvalidOperation("The awaited routine is running already: await its handle");
    if (inner->Now != Phase::Made || !MayBegin(*inner)) return;
    inner->Now = Phase::Running;
    inner->Root = _current->Root;
    inner->Outer = _current;
    inner->Root->Leaf = inner;
}

void Scheduler::EndCurrent() {
    RoutineState& state = *_current;
    // Cut has already removed the ties and ended the number. An error thrown after that reaches no
    // awaiter, so it is logged here.
    if (state.Now == Phase::Stopped) {
        if (state.Error) LogFailure(state);
        return;
    }
    state.Now = Phase::Ended;
    CutTies(state);
    if (state.Outer)
        state.Root->Leaf = state.Outer;
    else if (state.Error && state.IsOurs)
        LogFailure(state);
    Endings::End(state.Number, state.Error);
}

// Several routines may await one that failed and fail with it. The error is logged only once.
void Scheduler::LogFailure(const RoutineState& state) {
    // Compares the exception objects, not their messages. The ring holds 16 errors, so the
    // seventeenth replaces the first.
    if (std::ranges::find(_logged, state.Error) != _logged.end()) return;
    _logged[_loggedCount++ % _logged.size()] = state.Error;
    const std::source_location& where = state.Frame->_where;
    std::string what = std::string(where.function_name()) + " (" + where.file_name() + ":" + std::to_string(where.line()) + ")";
    try {
        std::rethrow_exception(state.Error);
    } catch (const Cancelled&) {
        if (!state.IsTask) LogCaught(what);
    } catch (...) {
        LogCaught(what);
    }
}

// Stopping

void Scheduler::CancelWait(RoutineState& root) {
    root.Turn = 0; // also without a wait: it may be queued to go on after its inner routine was stopped
    if (!root.Waits) return;
    if (root.Waits->_kind == Wait::Kind::End && !Endings::IsOver(root.Waits->_thing)) {
        if (root.NextWaiting) root.NextWaiting->PreviousWaiting = root.PreviousWaiting;
        (root.PreviousWaiting ? root.PreviousWaiting->NextWaiting : Endings::WaitingFor(root.Waits->_thing)) = root.NextWaiting;
        root.NextWaiting = root.PreviousWaiting = nullptr;
    }
    root.Waits = nullptr;
    // The entry stays among the sleepers and is only counted as stale; its Turn no longer matches
    // that of the root.
    if (Sleepers* bed = std::exchange(root.Bed, nullptr)) bed->CountStale();
}

// Runs no game code, so several routines can be cut before the first Undo runs.
void Scheduler::Cut(RoutineState& state, RoutineState*& stopped) {
    auto end = [&](RoutineState& ended) {
        ended.Now = Phase::Stopped;
        ended.NextStopped = std::exchange(stopped, &ended);
        CutTies(ended);
        Endings::End(ended.Number);
    };
    if (state.Now == Phase::Made) end(state);
    if (state.Now != Phase::Running) return;

    RoutineState& root = *state.Root;
    // Has to be looked up before CancelWait clears the wait. The root then leaves that ending's
    // list before the awaited one is cut, so this ending does not wake it.
    auto* along = root.Waits && root.Waits->_takesAlong ? Endings::Find<RoutineState>(root.Waits->_thing) : nullptr;
    if (!root.IsStepping) CancelWait(root);
    if (along) Cut(*along, stopped);
    for (RoutineState* inner = root.Leaf; inner != &state;) {
        RoutineState* outer = inner->Outer;
        end(*inner);
        inner = outer;
    }
    end(state);
    // If A awaits B and only B is cut, A becomes the leaf again. It needs a new Turn to be queued,
    // as CancelWait has set the old one to 0.
    if (!state.Outer) return;
    root.Leaf = state.Outer;
    if (root.IsStepping) return; // its awaiter continues when this step returns
    root.Turn = ++_lastTurn;
    Wake(root);
}

void Scheduler::FinishStopping(RoutineState* stopped, const Owner* ended) {
    ActUndos(stopped, ended);
    while (stopped) {
        RoutineState* next = std::exchange(stopped->NextStopped, nullptr);
        if (stopped->IsOurs && !stopped->IsStepping) _stopped.push_back(stopped);
        stopped = next;
    }
}

void Scheduler::Stop(RoutineState& state) {
    RoutineState* stopped = nullptr;
    Cut(state, stopped);
    FinishStopping(stopped);
}

// Does nothing unless the task is suspended on a wait. The error is stored and the task queued, so
// it does not resume inside this call.
void Scheduler::Interrupt(uint64_t task, std::exception_ptr error) {
    auto* state = Endings::Find<RoutineState>(task);
    if (!state || !state->Waits) return;
    CancelWait(*state);
    state->WaitError = std::move(error);
    state->Turn = ++_lastTurn;
    Wake(*state);
}

// Each Cut removes the ties of its routine, so the list shrinks until it is empty. The undos run
// only after all of the owner's routines are cut.
void Scheduler::OwnerGone(const Owner& owner) {
    RoutineState* stopped = nullptr;
    while (Tie* tie = TiesOf(owner.Identity())) Cut(*tie->Routine, stopped);
    FinishStopping(stopped, &owner);
}

template <class F> void Scheduler::StopThose(const Owner& owner, F isMeant) {
    // Also keeps TiesOf from growing the table for an owner without the mark.
    if (!Slots::IsMarked(owner.Identity(), Slots::HasRoutines)) return;
    RoutineState* stopped = nullptr;
    // Cutting one may cut others of the same owner, so the search restarts after each.
    for (Tie* tie = TiesOf(owner.Identity()); tie;) {
        if (isMeant(*tie)) {
            Cut(*tie->Routine, stopped);
            tie = TiesOf(owner.Identity());
        } else
            tie = tie->Next;
    }
    FinishStopping(stopped);
}

void Scheduler::StopAllOf(const Owner& owner) {
    StopThose(owner, [](const Tie& tie) { return tie.Routine->Now == Phase::Running; });
}

void Scheduler::SwitchedOff(const Owner& host) {
    StopThose(host, [](const Tie& tie) { return tie.Host && tie.Routine->Now == Phase::Running; });
}

// The frame

void Scheduler::Wake(RoutineState& root) {
    Place place{&root, root.IsTask ? ++_lastOrder : root.Order, root.Turn};
    if (!root.Order) return; // stepped by hand
    // Tasks are not held to one step a frame. A routine that stepped in frame 7 and is woken in
    // frame 7 waits for frame 8.
    if (root.IsTask)
        _tasks.Add(place);
    else if (root.LastStep < Clock::Frame())
        _routines.Add(place);
    else
        _routines.AddNext(place); // one step a frame
}

void Scheduler::Begin() {
    _byFrame.WakeDue(static_cast<double>(Clock::Frame()), _routines, _tasks);
    _byTime.WakeDue(Clock::Time(), _routines, _tasks);
    _byRealTime.WakeDue(Clock::UnscaledTime(), _routines, _tasks);
    _routines.Begin();
    _tasks.Begin();
}

void Scheduler::RunAll(Lane& lane) {
    while (Place* place = lane.Take()) {
        RoutineState& root = *place->Routine;
        if (root.IsTask && &lane != &_tasks) { // tasks resume only at their own point in the frame
            // The task moves over with its Turn unchanged, and its wait stays set until Step
            // clears it.
            Wake(root);
            continue;
        }
        if (_watcher) _watcher->BeforeTurn(root.Frame->_where.file_name());
        TakeTurn(lane, *place);
        if (_watcher) _watcher->AfterTurn();
    }
}

void Scheduler::TakeTurn(Lane& lane, Place& place) {
    RoutineState& root = *place.Routine;
    if (root.Waits && root.Waits->_kind == Wait::Kind::Condition) {
        try {
            if (!root.Waits->Test()) return lane.AddNext(place);
        } catch (...) {
            root.WaitError = std::current_exception();
        }
        if (place.IsStale()) return; // the condition has stopped its own routine
    }
    // Turns in the physics and end-of-frame lanes are not recorded, so they don't use up the
    // routine's one step a frame.
    if (&lane == &_routines) root.LastStep = Clock::Frame();
    Step(root);
}

void Scheduler::RunStepRoutines() {
    _steps.Begin();
    RunAll(_steps);
}

void Scheduler::RunEndOfFrameRoutines() {
    _ends.Begin();
    RunAll(_ends);
}

// Goes by index because destroying a frame can append to the vector and move its storage.
void Scheduler::FreeStopped() {
    // Destructors of locals may stop more routines, which this loop frees too.
    for (size_t i = 0; i < _stopped.size(); ++i) _stopped[i]->Coroutine.destroy();
    _stopped.clear();
}

// Only started routines and tasks have an Order. Awaited ones are cut with their root, and those
// stepped by hand stay with their holders. The queues are emptied last, since undos and
// destructors may still add to them.
void Scheduler::Clear() {
    _isUnloading = true;
    RoutineState* stopped = nullptr;
    _states.ForEach([&](RoutineState& state) {
        if (state.Order) Cut(state, stopped);
    });
    FinishStopping(stopped);
    FreeStopped();
    _isUnloading = false;
    _routines = _tasks = _steps = _ends = {};
    _byFrame = _byTime = _byRealTime = {};
    _logged = {};
}

} // namespace Vantor::Platform
