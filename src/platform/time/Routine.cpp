/*
 * Passes the calls that game code makes on routines, and those of the coroutine types, on to the
 * scheduler. The free functions only describe waits; nothing happens until one is awaited. A
 * RoutineHandle holds just the number of its routine's ending and looks the state up on each call,
 * so it may outlive the routine: Stop and Finish then do nothing.
 */
#include "platform/time/Routine.h"

#include "platform/time/Endings.h"
#include "platform/time/Scheduler.h"

namespace Vantor::Platform {

Wait Here() { return Wait(Wait::Kind::Here); }

Wait NextFrame() { return Frames(1); }

Wait Frames(int count) { return Wait(Wait::Kind::Frame, count); }

Wait Seconds(float seconds, TimeKind kind) {
    return Wait(kind == TimeKind::Scaled ? Wait::Kind::Time : Wait::Kind::RealTime, static_cast<double>(seconds));
}

Wait PhysicsStep() { return Wait(Wait::Kind::PhysicsStep); }

Wait EndOfFrame() { return Wait(Wait::Kind::EndOfFrame); }

RoutineHandle Owner::StartRoutine(Routine routine) { return scheduler.Start(*this, std::move(routine)); }

void Owner::StopRoutines() { scheduler.StopAllOf(*this); }

bool RoutineHandle::IsRunning() const {
    // Find gives null once the routine is over. A state that is still there counts only in its
    // Running phase.
    auto* state = Endings::Find<RoutineState>(_identity);
    return state && state->Now == RoutineState::Phase::Running;
}

// This asks the remembered failures, so it turns false again once 256 later failures have pushed
// this one out.
bool RoutineHandle::HasFailed() const { return Endings::ErrorOf(_identity) != nullptr; }

void RoutineHandle::Stop() const {
    if (auto* state = Endings::Find<RoutineState>(_identity)) scheduler.Stop(*state);
}

void RoutineHandle::Finish() const {
    if (auto* state = Endings::Find<RoutineState>(_identity)) scheduler.Finish(*state);
}

// Whoever awaits the handle gets the routine's error thrown. As takesAlong stays false, stopping
// the waiter doesn't stop this routine.
Wait RoutineHandle::operator co_await() const { return Wait(Wait::Kind::End, 0, _identity); }

void RoutineWork::SetCoroutine(RoutineFrame& frame, std::coroutine_handle<> coroutine) { frame.State().Coroutine = coroutine; }

void RoutineWork::Release(RoutineState& state) noexcept { scheduler.Release(state); }

RoutineHandle RoutineWork::Handle(RoutineState& state) { return scheduler.HandleOf(state); }

void RoutineWork::AddHost(RoutineState& state, const Owner& host) { scheduler.TieTo(state, host, true); }

bool RoutineWork::Step(RoutineState& state) { return scheduler.StepByHand(state); }

void RoutineWork::Await(RoutineState* inner) { scheduler.Await(inner); }

void RoutineWork::BeginTask(RoutineState& state) { scheduler.BeginTask(state); }

void RoutineWork::TieTask(RoutineState& state, const Owner& owner) { scheduler.TieTo(state, owner, false); }

uint64_t RoutineWork::NumberOf(RoutineState& state) { return scheduler.NumberOf(state); }

// A stopped routine is over too; CheckEnd tells it from one that ended.
bool RoutineWork::IsOver(const RoutineState& state) {
    return state.Now == RoutineState::Phase::Ended || state.Now == RoutineState::Phase::Stopped;
}

bool RoutineWork::CheckEnd(RoutineState& state) {
    // This is set before the throw, so a failure counts as seen as well. The error stays in the
    // state, and a further call throws it again.
    state.IsSeen = true;
    if (state.Error) std::rethrow_exception(state.Error);
    // False means that the routine was stopped or isn't over yet.
    return state.Now == RoutineState::Phase::Ended;
}

} // namespace Vantor::Platform
