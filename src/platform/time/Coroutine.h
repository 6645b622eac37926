#pragma once

#include "platform/base/Ref.h"
#include "platform/time/Clock.h"

#include <concepts>
#include <coroutine>
#include <cstddef>
#include <cstdint>
#include <exception>
#include <optional>
#include <source_location>
#include <span>
#include <string_view>
#include <type_traits>
#include <utility>

// The promise types that the compiler needs for coroutines. Game code uses only Routine.h and Task.h.
namespace Vantor::Platform {

struct RoutineState;

// Describes what a routine waits for. It is a constant, not a running timer, so one object may be awaited many times.
// Every co_await passes through the scheduler, even one that takes no time; a stopped routine ends there.
class Wait {
public:
    enum class Kind : uint8_t { Here, Frame, Time, RealTime, PhysicsStep, EndOfFrame, End, Condition };

    explicit Wait(Kind kind, double length = 0, uint64_t thing = 0, bool takesAlong = false)
        : _kind(kind), _takesAlong(takesAlong), _length(length), _thing(thing) {}

    bool await_ready() const { return false; }

    void await_suspend(std::coroutine_handle<>) const;
    void await_resume() const; // rethrows the error of the awaited thing

private:
    friend class Scheduler;

    virtual bool Test() const { return true; }

    Kind _kind;
    bool _takesAlong; // stopping the waiter also stops the awaited task, which has no other holder
    double _length; // frames or seconds
    uint64_t _thing; // the ending that is awaited
};

// The part of every coroutine that doesn't depend on its result.
class RoutineFrame {
public:
    RoutineFrame();
    RoutineFrame(const RoutineFrame&) = delete;
    ~RoutineFrame();

    std::suspend_always initial_suspend(std::source_location place = std::source_location::current()) noexcept {
        _where = place;
        return {};
    }

    struct End {
        bool await_ready() noexcept { return false; }

        void await_suspend(std::coroutine_handle<>) noexcept;

        void await_resume() noexcept {}
    };

    End final_suspend() noexcept { return {}; }

    void unhandled_exception() noexcept;

    // For RoutineOf, which holds it:
    RoutineState& State() const { return *_state; }

    void Keep(void* closure, void (*destroy)(void* closure)); // keeps the closure alive as long as the coroutine

protected:
    void BelongTo(const Owner& maker);
    void BelongToClosure(); // throws unless the closure was handed over uncalled

private:
    friend class Scheduler;

    std::source_location _where;
    RoutineState* _state;
};

template <class T> struct RoutineResult : RoutineFrame {
    std::optional<T> Value;

    void return_value(T value) { Value = std::move(value); }
};

template <> struct RoutineResult<void> : RoutineFrame {
    void return_void() {}
};

template <class T> struct RoutinePromise : RoutineResult<T> {
    RoutinePromise() = default;
    RoutineOf<T> get_return_object();

    template <class First, class... Rest> explicit RoutinePromise(First& first, Rest&...) {
        if constexpr (std::derived_from<First, Owner>) this->BelongTo(first);
    }
};

template <class T> struct ClosurePromise : RoutinePromise<T> {
    template <class... Parameters> explicit ClosurePromise(Parameters&...) { this->BelongToClosure(); }
};

template <class T> consteval bool IsClosure() { return std::string_view(__PRETTY_FUNCTION__).contains("T = (lambda at "); }
template <class T> inline constexpr bool IsView = std::same_as<T, std::string_view>;
template <class T, size_t N> inline constexpr bool IsView<std::span<T, N>> = true;
template <class A>
// A const T* is a record or template, which lives for the whole run.
concept Keepable =
    !std::is_reference_v<A> && !IsView<std::remove_cv_t<A>> && (!std::is_pointer_v<A> || std::is_const_v<std::remove_pointer_t<A>>);
template <class A>
concept KeepableFirst = Keepable<A> || std::derived_from<std::remove_cvref_t<A>, Owner> || IsClosure<std::remove_cvref_t<A>>();

template <class First, class... Rest> struct KeepableAll {
    static_assert(KeepableFirst<First> && (Keepable<Rest> && ...),
        "this may be gone after the first wait: take texts, lists and records by value, "
        "scene things as Ref; a class whose methods are routines is an Owner");
};

} // namespace Vantor::Platform

template <class T, class First, class... Rest> struct std::coroutine_traits<Vantor::Platform::RoutineOf<T>, First, Rest...>
    : Vantor::Platform::KeepableAll<First, Rest...> {
    using promise_type = std::conditional_t<Vantor::Platform::IsClosure<std::remove_cvref_t<First>>(), Vantor::Platform::ClosurePromise<T>,
        Vantor::Platform::RoutinePromise<T>>;
};
