#pragma once

#include "platform/time/Routine.h"

#include <coroutine>
#include <cstddef>
#include <exception>
#include <functional>
#include <initializer_list>

namespace Vantor::Platform {

class CancellationToken {
public:
    bool IsCancelled() const;
    void ThrowIfCancelled() const;
    void OnCancel(Owner& owner, std::function<void()> call) const; // inside Cancel; already cancelled: at once
};

class CancellationSource {
public:
    explicit CancellationSource(std::initializer_list<CancellationToken> linked = {});
    CancellationToken Token() const;
    void Cancel();
    void CancelAfter(float seconds, TimeKind kind);
};

template <class T> struct TaskPromise : RoutinePromise<T> {
    using RoutinePromise<T>::RoutinePromise;
    Task<T> get_return_object();

    std::suspend_never initial_suspend() noexcept { return {}; }
};

template <class T> class [[nodiscard]] Task {
public: // awaited in tasks and routines: result or error
    using promise_type = TaskPromise<T>;
    Task(Task&& other) noexcept;
    Task& operator=(Task&& other) noexcept;
    ~Task();
    bool IsDone() const;
    bool await_ready() const;
    void await_suspend(std::coroutine_handle<> waiting) const;
    T await_resume() const;
};

template <class T> class CompletionSource {
public: // for answers that come by callback
    bool TrySetResult(T result);
    bool TrySetError(std::exception_ptr error);
    Task<T> Result(CancellationToken token = {});
};

Task<> TaskAfter(float seconds, TimeKind kind, CancellationToken token = {});
Task<> TaskUntil(std::function<bool()> condition, CancellationToken token = {});
template <class... T> Task<size_t> WhenAny(const Task<T>&... tasks); // index of the first one over
template <class T> Task<T> RunOnWorker(std::function<T()> work);
void PostToMainThread(std::function<void()> action); // from any thread

} // namespace Vantor::Platform

template <class T, class First, class... Rest> struct std::coroutine_traits<Vantor::Platform::Task<T>, First, Rest...>
    : Vantor::Platform::KeepableAll<First, Rest...> {
    using promise_type = Vantor::Platform::TaskPromise<T>;
};
