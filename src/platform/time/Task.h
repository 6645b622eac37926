#pragma once

#include "platform/time/Cancellation.h"
#include "platform/time/Endings.h"
#include "platform/time/Routine.h"

#include <concepts>
#include <coroutine>
#include <cstddef>
#include <exception>
#include <functional>
#include <memory>
#include <mutex>
#include <optional>
#include <type_traits>
#include <utility>
#include <vector>

namespace Vantor::Platform {

template <class T> struct TaskPromise : RoutinePromise<T> {
    using RoutinePromise<T>::RoutinePromise;
    Task<T> get_return_object();

    // A task begins inside the call that makes it.
    struct Begin {
        RoutineFrame& Frame;

        bool await_ready() { return false; }

        void await_suspend(std::coroutine_handle<>) { RoutineWork::BeginTask(Frame.State()); }

        void await_resume() {}
    };

    Begin initial_suspend(std::source_location place = std::source_location::current()) {
        RoutineFrame::initial_suspend(place);
        return {*this};
    }
};

template <class T> struct ClosureTaskPromise : TaskPromise<T> {
    template <class... Parameters> explicit ClosureTaskPromise(Parameters&...) { this->BelongToClosure(); }
};

template <class T> class TaskWait;

// Asynchronous work with a result. It starts at once, and resumes at its own point in the frame, after the routines.
// Awaiting it in a task or routine gives its result or rethrows its error; a stopped task throws Cancelled.
// A task that is dropped before its end keeps running, unobserved.
template <class T> class [[nodiscard]] Task {
public:
    using promise_type = TaskPromise<T>;

    Task() = default; // counts as done

    Task(Task&& other) noexcept : _coroutine(std::exchange(other._coroutine, {})) {}

    Task& operator=(Task&& other) noexcept {
        std::swap(_coroutine, other._coroutine);
        return *this;
    }

    ~Task() {
        if (_coroutine) RoutineWork::Release(State());
    }

    template <class F>
        requires std::same_as<std::invoke_result_t<F&>, Task>
    Task(F closure) : Task(RoutineWork::CallKept<Task>(std::move(closure))) {} // kept alive as long as the task

    bool IsDone() const { return !_coroutine || RoutineWork::IsOver(State()); }

    TaskWait<T> operator co_await() const& { return TaskWait<T>(*this, false); }

    TaskWait<T> operator co_await() && { return TaskWait<T>(*this, true); }

    RoutineState& State() const { return _coroutine.promise().State(); } // for the platform

private:
    friend promise_type;
    friend class TaskWait<T>;
    friend struct RoutineWork;
    std::coroutine_handle<promise_type> _coroutine;
};

// The awaiter of a task.
template <class T> class TaskWait {
public:
    TaskWait(const Task<T>& task, bool isOnlyHere)
        : _task(task),
          _isOnlyHere(isOnlyHere),
          _end(Wait::Kind::End, 0, task.IsDone() ? 0 : RoutineWork::NumberOf(task.State()), isOnlyHere) {}

    bool await_ready() const { return false; }

    void await_suspend(std::coroutine_handle<> waiting) const { _end.await_suspend(waiting); }

    T await_resume() const {
        if (!_task._coroutine || !RoutineWork::CheckEnd(_task.State())) throw Cancelled("The awaited task was stopped before its end");
        if constexpr (!std::is_void_v<T>) {
            T& value = *_task._coroutine.promise().Value;
            if constexpr (std::copy_constructible<T>) {
                if (!_isOnlyHere) return value; // others may await it, too
            }
            return std::move(value);
        }
    }

private:
    const Task<T>& _task;
    bool _isOnlyHere;
    Wait _end;
};

void PostToMainThread(std::function<void()> action); // callable from any thread; the actions run in order, before tasks resume

// Turns a callback, from any thread, into a task. Only the first result counts. Copies share the same result.
template <class T> class CompletionSource {
public:
    bool TrySetResult(T result) { return TrySet(std::move(result), {}); }

    bool TrySetError(std::exception_ptr error) { return TrySet({}, std::move(error)); }

    Task<T> Result(CancellationToken token = {}) const { return Await(_answer, std::move(token)); } // ends at once when cancelled

private:
    struct Answer {
        std::mutex Lock;
        bool IsGiven = false;
        std::optional<T> Value;
        std::exception_ptr Error;
        uint64_t End = Endings::Begin();
    };

    bool TrySet(std::optional<T> value, std::exception_ptr error) {
        {
            std::lock_guard lock(_answer->Lock);
            if (std::exchange(_answer->IsGiven, true)) return false;
            _answer->Value = std::move(value);
            _answer->Error = std::move(error);
        }
        if (IsMainThread())
            Endings::End(_answer->End);
        else
            PostToMainThread([end = _answer->End] { Endings::End(end); });
        return true;
    }

    static Task<T> Await(std::shared_ptr<Answer> answer, CancellationToken token) {
        EndsOnCancel ends(token);
        co_await Wait(Wait::Kind::End, 0, answer->End);
        if (answer->Error) std::rethrow_exception(answer->Error);
        if constexpr (std::copy_constructible<T>)
            co_return *answer->Value;
        else
            co_return std::move(*answer->Value);
    }

    std::shared_ptr<Answer> _answer = std::make_shared<Answer>();
};

Task<> TaskAfter(float seconds, TimeKind kind, CancellationToken token = {});
Task<> TaskUntil(Function<bool()> condition, CancellationToken token = {});
Task<size_t> WhenAnyOver(std::vector<uint64_t> ends);

template <class... T> Task<size_t> WhenAny(const Task<T>&... tasks) { // gives the index of the first to end; the others keep running
    return WhenAnyOver({(tasks.IsDone() ? 0 : RoutineWork::NumberOf(tasks.State()))...});
}

// Runs work on another thread. It must capture all that it needs, share nothing with the game, and never wait for the main thread.
void DoOnWorker(std::function<void()> work);

template <class T> Task<T> RunOnWorker(std::function<T()> work) {
    using Answer = std::conditional_t<std::is_void_v<T>, bool, T>;
    CompletionSource<Answer> done;
    DoOnWorker([done, work = std::move(work)]() mutable {
        try {
            if constexpr (std::is_void_v<T>) {
                work();
                done.TrySetResult(true);
            } else
                done.TrySetResult(work());
        } catch (...) {
            done.TrySetError(std::current_exception());
        }
    });
    if constexpr (std::is_void_v<T>)
        co_await done.Result();
    else
        co_return co_await done.Result();
}

template <class T> Task<T> TaskPromise<T>::get_return_object() {
    Task<T> made;
    made._coroutine = std::coroutine_handle<TaskPromise>::from_promise(*this);
    RoutineWork::SetCoroutine(*this, made._coroutine);
    return made;
}

template <class T> void Owner::StartTask(Task<T> task) {
    if (!task.IsDone()) RoutineWork::TieTask(task.State(), *this);
}

template <std::invocable F> void Owner::StartTask(F closure) { StartTask(std::invoke_result_t<F&>(std::move(closure))); }

} // namespace Vantor::Platform

template <class T, class First, class... Rest> struct std::coroutine_traits<Vantor::Platform::Task<T>, First, Rest...>
    : Vantor::Platform::KeepableAll<First, Rest...> {
    using promise_type = std::conditional_t<Vantor::Platform::IsClosure<std::remove_cvref_t<First>>(),
        Vantor::Platform::ClosureTaskPromise<T>, Vantor::Platform::TaskPromise<T>>;
};
