#pragma once

#include "platform/base/Ref.h"

#include <concepts>
#include <functional>
#include <utility>

namespace Vantor::Platform {

template <class... Args> class Event {
public: // no larger than a pointer while nobody listens
    // handler: a method of the owner or anything callable; it may leave the event's arguments out
    template <std::derived_from<Owner> O, class F> void Subscribe(O& owner, F handler) {
        Add(owner, [&owner, handler = std::move(handler)](Args... args) mutable {
            (void)owner;
            if constexpr (std::invocable<F&, O&, Args...>)
                std::invoke(handler, owner, args...);
            else if constexpr (std::invocable<F&, O&>)
                std::invoke(handler, owner);
            else if constexpr (std::invocable<F&, Args...>)
                std::invoke(handler, args...);
            else {
                static_assert(std::invocable<F&>, "this handler does not fit the event's arguments");
                std::invoke(handler);
            }
        });
    }

    void Unsubscribe(const Owner& owner); // all that it has here
    void Raise(Args... args);
    bool HasListeners() const;
    void Clear();

private:
    void Add(Owner& owner, std::function<void(Args...)> handler);
};

} // namespace Vantor::Platform
