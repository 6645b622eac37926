#pragma once

#include "platform/base/Log.h"
#include "platform/time/Coroutine.h"

#include <concepts>
#include <coroutine>
#include <cstdint>
#include <functional>
#include <memory>
#include <type_traits>
#include <utility>

namespace Vantor::Platform {

Wait Here(); // takes no time; a routine that was stopped meanwhile ends here
Wait NextFrame();
Wait Frames(int count); // resumes that many frames later; 0 or less does not wait
Wait Seconds(float seconds, TimeKind kind = TimeKind::Scaled); // at least one frame
Wait PhysicsStep();
Wait EndOfFrame();

// Waits until the condition holds. It is checked once a frame, from the next frame on.
template <std::predicate F> class Until : public Wait {
public:
    explicit Until(F condition) : Wait(Kind::Condition), _condition(std::move(condition)) {}

private:
    mutable F _condition;

    bool Test() const override { return _condition(); }
};

// A cheap handle to a routine, which may outlive it. An empty handle counts as finished.
class RoutineHandle {
public:
    bool IsRunning() const;
    bool HasFailed() const;
    void Stop() const;
    void Finish() const; // runs the rest now, skipping frame waits; other waits throw InvalidOperation
    Wait operator co_await() const; // waits until the routine has ended, in any way
    friend bool operator==(RoutineHandle, RoutineHandle) = default;

private:
    friend class Scheduler;
    uint64_t _identity = 0;
};

// What the templates of routines and tasks need of the scheduler.
struct RoutineWork {
    static void SetCoroutine(RoutineFrame& frame, std::coroutine_handle<> coroutine);
    static void Release(RoutineState& state) noexcept;
    static RoutineHandle Handle(RoutineState& state);
    static void AddHost(RoutineState& state, const Owner& host);
    static bool Step(RoutineState& state);
    static void Await(RoutineState* inner);
    static bool CheckEnd(RoutineState& state); // rethrows its error; false if it was stopped

    // Tasks
    static void BeginTask(RoutineState& state);
    static void TieTask(RoutineState& state, const Owner& owner);
    static uint64_t NumberOf(RoutineState& state);
    static bool IsOver(const RoutineState& state);

    // Calls a closure that returns a coroutine, and keeps the closure alive as long as that coroutine.
    template <class R, class F> static R CallKept(F closure);

    struct HandingOver { // allows one call of a closure while it exists
        bool Before;
        HandingOver();
        ~HandingOver();
    };
};

// The return type of a routine. It does not run until it is started, awaited or stepped by hand.
template <class T> class [[nodiscard]] RoutineOf {
public:
    using promise_type = RoutinePromise<T>;

    RoutineOf() = default;

    RoutineOf(RoutineOf&& other) noexcept : _coroutine(std::exchange(other._coroutine, {})) {}

    RoutineOf& operator=(RoutineOf&& other) noexcept {
        std::swap(_coroutine, other._coroutine);
        return *this;
    }

    ~RoutineOf();

    template <class F>
        requires std::same_as<std::invoke_result_t<F&>, RoutineOf>
    RoutineOf(F closure) : RoutineOf(RoutineWork::CallKept<RoutineOf>(std::move(closure))) {} // kept alive as long as the routine

    RoutineHandle Handle() const; // may be recorded before the start
    RoutineOf On(const Owner& host) &&; // also stops it when the host's object is switched off
    bool Step(); // steps it without owner or scheduler; false when it has ended

    bool await_ready() const { return false; }

    void await_suspend(std::coroutine_handle<>) const;
    T await_resume();

private:
    friend promise_type;
    friend class Scheduler;
    friend struct RoutineWork;
    std::coroutine_handle<promise_type> _coroutine;
};

// Runs an action when it is destroyed, to undo a change however its scope, routine or owner ends.
class [[nodiscard]] Undo {
public:
    Undo() = default;
    explicit Undo(Function<void()> action);
    Undo(Undo&& other) noexcept;
    Undo& operator=(Undo&& other) noexcept;
    ~Undo();
    void Now();

private:
    friend class Scheduler;
    void TakeOver(Undo& other);
    Function<void()> Leave(); // disarms it and returns the action

    Function<void()> _action;
    Undo* _older = nullptr;
    Undo* _younger = nullptr;
};

template <class T> RoutineOf<T> RoutinePromise<T>::get_return_object() {
    RoutineOf<T> made;
    made._coroutine = std::coroutine_handle<RoutinePromise>::from_promise(*this);
    RoutineWork::SetCoroutine(*this, made._coroutine);
    return made;
}

template <class T> RoutineOf<T>::~RoutineOf() {
    if (_coroutine) RoutineWork::Release(_coroutine.promise().State());
}

template <class R, class F> R RoutineWork::CallKept(F closure) {
    auto kept = std::make_unique<F>(std::move(closure));
    HandingOver mark;
    R made = (*kept)();
    if (made._coroutine) made._coroutine.promise().Keep(kept.release(), [](void* closure) { delete static_cast<F*>(closure); });
    return made;
}

template <class T> RoutineHandle RoutineOf<T>::Handle() const {
    return _coroutine ? RoutineWork::Handle(_coroutine.promise().State()) : RoutineHandle();
}

template <class T> RoutineOf<T> RoutineOf<T>::On(const Owner& host) && {
    if (_coroutine) RoutineWork::AddHost(_coroutine.promise().State(), host);
    return std::move(*this);
}

template <class T> bool RoutineOf<T>::Step() { return _coroutine && RoutineWork::Step(_coroutine.promise().State()); }

template <class T> void RoutineOf<T>::await_suspend(std::coroutine_handle<>) const {
    RoutineWork::Await(_coroutine ? &_coroutine.promise().State() : nullptr);
}

template <class T> T RoutineOf<T>::await_resume() {
    bool hasEnded = _coroutine && RoutineWork::CheckEnd(_coroutine.promise().State());
    if constexpr (!std::is_void_v<T>) {
        if (!hasEnded) throw Cancelled("The awaited routine was stopped before it had a result");
        return std::move(*_coroutine.promise().Value);
    }
}

} // namespace Vantor::Platform
