/*
 * Keeps any callable that fits a signature in a heap object and reaches it through virtual calls,
 * which hide its type. Copying a Function copies the callable with its state, while moving only
 * hands over the pointer. An empty one holds null and throws when it is called.
 */
#pragma once

#include <concepts>
#include <cstddef>
#include <functional>
#include <type_traits>
#include <utility>

namespace Vantor::Platform {

template <class Signature> class Function;

template <class F> inline constexpr bool MayBeEmpty = std::is_pointer_v<F> || std::is_member_pointer_v<F>;
template <class S> inline constexpr bool MayBeEmpty<Function<S>> = true;
template <class S> inline constexpr bool MayBeEmpty<std::function<S>> = true;

// A copyable callable like std::function, with one pointer in size.
template <class R, class... A> class Function<R(A...)> {
public:
    Function() = default;

    Function(std::nullptr_t) {}

    // Excludes Function itself, or this template would be chosen over the copy constructor for a
    // Function that is not const.
    template <class F>
        requires(!std::same_as<std::remove_cvref_t<F>, Function> && std::is_invocable_r_v<R, std::decay_t<F>&, A...>)
    Function(F&& call) {
        using Kept = CallOf<std::decay_t<F>>;
        // A null pointer or an empty wrapper leaves this Function empty too. Other callables need
        // not support the test.
        if constexpr (MayBeEmpty<std::decay_t<F>>)
            if (!call) return;
        _call = new Kept(std::forward<F>(call));
    }

    Function(const Function& other) : _call(other._call ? other._call->Copy() : nullptr) {}

    Function(Function&& other) noexcept : _call(std::exchange(other._call, nullptr)) {}

    ~Function() { delete _call; }

    // The parameter is already a copy, so assigning to itself does no harm, and the old callable
    // is freed with it.
    Function& operator=(Function other) noexcept {
        std::swap(_call, other._call);
        return *this;
    }

    explicit operator bool() const { return _call != nullptr; }

    R operator()(A... arguments) const {
        if (!_call) throw std::bad_function_call();
        return _call->Run(std::forward<A>(arguments)...);
    }

private:
    struct Call {
        virtual ~Call() = default;
        virtual R Run(A... arguments) = 0;
        virtual Call* Copy() const = 0;
    };

    template <class F> struct CallOf final : Call {
        template <class G> explicit CallOf(G&& call) : Called(std::forward<G>(call)) {}

        R Run(A... arguments) override { return std::invoke_r<R>(Called, std::forward<A>(arguments)...); }

        Call* Copy() const override { return new CallOf(Called); }

        F Called;
    };

    Call* _call = nullptr; // not a unique_ptr: one for each lambda would slow the compiler down
};

} // namespace Vantor::Platform
