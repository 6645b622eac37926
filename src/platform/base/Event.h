#pragma once

#include "platform/base/Function.h"
#include "platform/base/Ref.h"

#include <concepts>
#include <cstdint>
#include <functional>
#include <type_traits>
#include <utility>

namespace Vantor::Platform {

// The list of an event's listeners, in order of subscription. It takes only a pointer's room while it is empty.
class Listeners {
public:
    Listeners() = default;
    Listeners(const Listeners&) = delete;
    Listeners& operator=(const Listeners&) = delete;
    ~Listeners();

    void Unsubscribe(const Owner& owner); // removes every handler of that owner
    bool HasListeners() const;
    void Clear();

protected:
    struct Listener {
        explicit Listener(const Owner& owner) : OwnerId(owner.Identity()) {}

        virtual ~Listener() = default;
        uint64_t OwnerId; // 0 once unsubscribed
        Listener* Next = nullptr;
    };

    // Outlives its event during a raise, and frees no listener meanwhile, so a handler may destroy anything, itself included.
    struct List {
        Listener *First = nullptr, *Last = nullptr;
        int Raising = 0, Count = 0, SweepAt = 8;
        bool IsAbandoned = false, HasGone = false;
        void Sweep();
    };

    struct Raised {
        explicit Raised(List& list) : _list(list) { ++list.Raising; }

        ~Raised();
        List& _list;
    };

    void Add(Listener* listener);

    List* _list = nullptr;
};

// An event. Each handler has an owner, and is unsubscribed automatically when that owner is destroyed.
template <class... Args> class Event : public Listeners {
public:
    // The handler is a method of the owner or any callable. It may leave out the event's arguments.
    template <std::derived_from<Owner> O, class F> void Subscribe(O& owner, F handler) {
        Add(new HandlerOf<O, F>(owner, std::move(handler)));
    }

    // Calls the handlers that are subscribed now. An exception skips the remaining ones and reaches the caller.
    void Raise(Args... args) {
        if (!_list) return;
        Raised raised(*_list);
        Listener *next = _list->First, *last = _list->Last;
        for (List& list = *_list; next && !list.IsAbandoned; next = next == last ? nullptr : next->Next) {
            if (Slots::IsAlive(next->OwnerId))
                static_cast<Handler*>(next)->Call(args...);
            else
                list.HasGone = true;
        }
    }

private:
    struct Handler : Listener {
        using Listener::Listener;
        virtual void Call(Args... args) = 0;
    };

    template <class O, class F> struct HandlerOf final : Handler {
        HandlerOf(O& owner, F call) : Handler(owner), Target(owner), Function(std::move(call)) {}

        void Call(Args... args) override {
            if constexpr (std::invocable<F&, O&, Args...>)
                std::invoke(Function, Target, args...);
            else if constexpr (std::invocable<F&, O&>)
                std::invoke(Function, Target);
            else if constexpr (std::invocable<F&, Args...>)
                std::invoke(Function, args...);
            else {
                static_assert(std::invocable<F&>, "this handler does not fit the event's arguments");
                std::invoke(Function);
            }
        }

        O& Target;
        F Function;
    };
};

} // namespace Vantor::Platform
