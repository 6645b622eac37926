#pragma once

#include "platform/base/Ref.h"

#include <concepts>
#include <cstdint>
#include <functional>
#include <type_traits>
#include <utility>

namespace Vantor::Platform {

// What all events share: who listens, in order of subscription. No larger than a pointer while nobody does.
class Listeners {
public:
    Listeners() = default;
    Listeners(const Listeners&) = delete;
    Listeners& operator=(const Listeners&) = delete;
    ~Listeners();

    void Unsubscribe(const Owner& owner); // all that it has here
    bool HasListeners() const;
    void Clear();

protected:
    struct Listener {
        explicit Listener(const Owner& owner) : OwnerId(owner.Identity()) {}

        virtual ~Listener() = default;
        uint64_t OwnerId; // 0: taken off
        Listener* Next = nullptr;
    };

    // Outlives its event while a raise is under way, and nobody is freed meanwhile: a handler may end anything, itself too.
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

// Calls its listeners until they, or their owners, are gone.
template <class... Args> class Event : public Listeners {
public:
    // handler: a method of the owner or anything callable; it may leave the event's arguments out
    template <std::derived_from<Owner> O, class F> void Subscribe(O& owner, F handler) {
        Add(new HandlerOf<O, F>(owner, std::move(handler)));
    }

    // Calls those who listen now. An error leaves it, and the rest is not called.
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
