#pragma once

#include "platform/time/Coroutine.h"

#include <concepts>
#include <coroutine>
#include <cstdint>
#include <functional>
#include <type_traits>
#include <utility>

namespace Vantor::Platform {

Wait Here(); // costs nothing; a routine that was stopped meanwhile ends here
Wait NextFrame();
Wait Frames(int count);
Wait Seconds(float seconds, TimeKind kind = TimeKind::Scaled);
Wait PhysicsStep();
Wait EndOfFrame();

template <std::predicate F> class Until : public Wait {
public: // asked once a frame, at its routine's turn
    explicit Until(F condition) : Wait(Kind::Condition), condition(std::move(condition)) {}

private:
    F condition;

    bool Test() override { return condition(); }
};

class RoutineHandle {
public: // light; outlives its routine; an empty one is over
    bool IsRunning() const;
    bool HasFailed() const;
    void Stop() const;
    void Finish() const; // runs the rest now, frame waits skipped; any other wait: InvalidOperation
    Wait operator co_await() const; // over when the routine is, however it ended
    friend bool operator==(RoutineHandle, RoutineHandle) = default;

private:
    friend class Scheduler;
    uint64_t identity = 0;
};

template <class T> class [[nodiscard]] RoutineOf {
public: // what a coroutine returns; nothing runs before its start
    using promise_type = RoutinePromise<T>;
    RoutineOf() = default;
    RoutineOf(RoutineOf&& other) noexcept;
    RoutineOf& operator=(RoutineOf&& other) noexcept;
    ~RoutineOf();
    template <class F>
        requires std::same_as<std::invoke_result_t<F&>, RoutineOf>
    RoutineOf(F closure); // kept alive as long as the routine
    RoutineHandle Handle() const; // may be recorded before the start
    RoutineOf On(Component& host) &&; // also over when that object is switched off
    bool Step(); // by hand, without owner or scheduler; false when it is over

    bool await_ready() const { return false; }

    std::coroutine_handle<> await_suspend(std::coroutine_handle<> outer);
    T await_resume();

private:
    friend promise_type;
    std::coroutine_handle<promise_type> coroutine;
};

class [[nodiscard]] Undo {
public: // takes something back when what holds it ends: its scope, its routine, its owner
    Undo() = default;
    explicit Undo(std::function<void()> action);
    Undo(Undo&& other) noexcept;
    Undo& operator=(Undo&& other) noexcept;
    ~Undo();
    void Now();

private:
    friend class Scheduler;
    std::function<void()> action;
    Undo* older = nullptr;
    Undo* younger = nullptr;
};

} // namespace Vantor::Platform
