#pragma once

#include "platform/base/Ref.h"
#include "platform/time/Clock.h"

#include <concepts>
#include <coroutine>
#include <cstddef>
#include <cstdint>
#include <optional>
#include <source_location>
#include <span>
#include <string_view>
#include <type_traits>
#include <utility>

namespace Vantor::Platform {

class Component; // this header is what the compiler asks of a coroutine; nobody else reads it

class Wait {
public:
    enum class Kind : uint8_t { Here, Frame, Time, RealTime, PhysicsStep, EndOfFrame, End, Condition };

    explicit Wait(Kind kind, double until = 0, uint64_t thing = 0) : kind(kind), until(until), thing(thing) {}

    bool await_ready();
    void await_suspend(std::coroutine_handle<> waiting);
    void await_resume();

private:
    friend class Scheduler;

    virtual bool Test() { return true; }

    Kind kind;
    double until;
    uint64_t thing;
};

class RoutineFrame {
public:
    static void* operator new(size_t size);
    static void operator delete(void* memory); // from pools

    std::suspend_always initial_suspend(std::source_location place = std::source_location::current()) noexcept {
        where = place;
        return {};
    }

    struct End {
        RoutineFrame& Frame;

        bool await_ready() noexcept { return false; }

        std::coroutine_handle<> await_suspend(std::coroutine_handle<>) noexcept;

        void await_resume() noexcept {}
    };

    End final_suspend() noexcept { return {*this}; }

    void unhandled_exception() noexcept;

protected:
    void BelongTo(const Owner& maker);
    void BelongToClosure(); // the second: startable only if the closure was handed over
private:
    friend class Scheduler;
    std::source_location where;
    struct RoutineState* state = nullptr;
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
    ClosurePromise() { this->BelongToClosure(); }
};

template <class T> consteval bool IsClosure() { return std::string_view(__PRETTY_FUNCTION__).contains("T = (lambda at "); }
template <class T> inline constexpr bool IsView = std::same_as<T, std::string_view>;
template <class T, size_t N> inline constexpr bool IsView<std::span<T, N>> = true;
template <class A>
concept Keepable = !std::is_reference_v<A> && !IsView<std::remove_cv_t<A>> // const T*: a record or template, there for the whole run
                   && (!std::is_pointer_v<A> || std::is_const_v<std::remove_pointer_t<A>>);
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
