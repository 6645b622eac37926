/*
 * Connects coroutines with the scheduler. A frame gets its RoutineState when it is built, leaves
 * an escaped exception there and gives the state up when destroyed. Awaiting a Wait parks the
 * current routine, and on resumption await_resume throws the error that ended the wait, if there
 * is one.
 */
#include "platform/time/Coroutine.h"

#include "platform/base/Log.h"
#include "platform/time/Endings.h"
#include "platform/time/Scheduler.h"

namespace Vantor::Platform {

void Wait::await_suspend(std::coroutine_handle<>) const { scheduler.Park(*this); }

void Wait::await_resume() const {
    RoutineState& root = *scheduler.Current().Root;
    // Taking the error out makes it throw only once. It goes before an error of the awaited thing.
    std::exception_ptr error = std::exchange(root.WaitError, {});
    if (!error && _kind == Kind::End) error = Endings::ErrorOf(_thing);
    if (error) std::rethrow_exception(error);
}

RoutineFrame::RoutineFrame() : _state(&scheduler.Make(*this)) {}

RoutineFrame::~RoutineFrame() { scheduler.Forget(*_state); }

void RoutineFrame::End::await_suspend(std::coroutine_handle<>) noexcept { scheduler.EndCurrent(); }

void RoutineFrame::unhandled_exception() noexcept { _state->Error = std::current_exception(); }

void RoutineFrame::Keep(void* closure, void (*destroy)(void*)) {
    _state->Closure = closure;
    _state->DestroyClosure = destroy;
}

void RoutineFrame::BelongTo(const Owner& maker) { scheduler.TieTo(*_state, maker, false); }

// Permits one closure coroutine: the first to be created uses the permit up, and a further one
// throws unless it has its own HandingOver. Before restores the outer state when these nest.
static bool isHandedOver = false;

RoutineWork::HandingOver::HandingOver() : Before(std::exchange(isHandedOver, true)) {}

RoutineWork::HandingOver::~HandingOver() { isHandedOver = Before; }

void RoutineFrame::BelongToClosure() {
    if (std::exchange(isHandedOver, false)) return;
    throw InvalidOperation(
        "This closure would be gone after the first wait: hand it over uncalled, StartRoutine([this]() -> Routine { ... })");
}

} // namespace Vantor::Platform
