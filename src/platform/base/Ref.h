#pragma once

#include "platform/base/Slots.h"

#include <concepts>
#include <cstdint>
#include <functional>
#include <memory>
#include <utility>

namespace Vantor::Platform {

class RoutineHandle;
template <class T = void> class RoutineOf;
using Routine = RoutineOf<>;
template <class T = void> class Task;

// The base of anything that can be held in a Ref, own callbacks, or run routines.
class Owner {
public:
    Owner();
    Owner(const Owner&) = delete;
    Owner& operator=(const Owner&) = delete;
    virtual ~Owner();

    bool IsGone() const { return !Slots::IsAlive(_identity); }

    uint64_t Identity() const { return _identity; } // unique; never reused

    virtual bool MayRunRoutines() const { return true; } // false for a component whose object is switched off

    RoutineHandle StartRoutine(Routine routine); // runs it up to its first wait before returning; also takes a closure
    void StopRoutines();
    template <class T> void StartTask(Task<T> task); // for a task that is not awaited
    template <std::invocable F> void StartTask(F closure);

private:
    uint64_t _identity;
};

[[noreturn]] void ThrowGone(const char* type);

// A weak reference to an owner (object, component, service) or one of its interfaces. It reads as null once the owner is destroyed.
template <class T> class Ref {
public:
    Ref() = default;

    Ref(std::nullptr_t) {}

    Ref(T* thing) : _thing(thing), _identity(IdentityOf(thing)) {}

    Ref(T& thing) : Ref(&thing) {}

    template <class U>
        requires std::convertible_to<U*, T*>
    Ref(const Ref<U>& other) : _thing(other.Get()), _identity(other.Identity()) {}

    T* Get() const { return Slots::IsAlive(_identity) ? _thing : nullptr; }

    explicit operator bool() const { return Get() != nullptr; }

    T* operator->() const { return &**this; } // throws InvalidOperation if null

    T& operator*() const {
        T* found = Get();
        if (!found) ThrowGone(__PRETTY_FUNCTION__);
        return *found;
    }

    uint64_t Identity() const { return _identity; } // still valid after destruction; use it as a map key

    friend bool operator==(const Ref& a, const Ref& b) { return a.Get() == b.Get(); }

private:
    static uint64_t IdentityOf(T* thing) {
        if (!thing) return 0;
        if constexpr (std::derived_from<T, Owner>)
            return thing->Identity();
        else
            return dynamic_cast<const Owner&>(*thing).Identity(); // an interface: cast to the owner that implements it
    }

    T* _thing = nullptr;
    uint64_t _identity = 0;
};

template <class T> Ref(T&) -> Ref<T>;

// A Ref that also reads as null once its object has been returned to a pool.
template <class T> class Lease : public Ref<T> {
public:
    Lease() = default;

    Lease(T& thing) : Ref<T>(thing), _turn(Slots::Turn(this->Identity())) {}

    T* Get() const { return Slots::Turn(this->Identity()) == _turn ? Ref<T>::Get() : nullptr; }

    explicit operator bool() const { return Get() != nullptr; }

    T* operator->() const {
        T* found = Get();
        if (!found) ThrowGone(__PRETTY_FUNCTION__);
        return found;
    }

    T& operator*() const { return *operator->(); }

private:
    uint32_t _turn = 0;
};

// Destroys an owner at once but frees its memory at the end of the frame, so a handler may replace the object that is calling it.
struct EndLater {
    template <class T> void operator()(T* thing) const {
        if constexpr (std::derived_from<T, Owner>)
            EndOwner(thing);
        else
            EndOwner(dynamic_cast<Owner*>(thing));
    }

private:
    static void EndOwner(Owner* owner);
};

template <class T> using Own = std::unique_ptr<T, EndLater>; // the owning pointer for owners that are not components

template <class T, class... A> Own<T> Make(A&&... arguments) { return Own<T>(new T(std::forward<A>(arguments)...)); }

} // namespace Vantor::Platform
