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

// Whoever can be remembered, called back later, or run routines.
class Owner {
public:
    Owner();
    Owner(const Owner&) = delete;
    Owner& operator=(const Owner&) = delete;
    virtual ~Owner();

    bool IsGone() const { return !Slots::IsAlive(_identity); }

    uint64_t Identity() const { return _identity; } // never given out twice

    RoutineHandle StartRoutine(Routine routine); // up to its first wait inside the call; takes a closure too
    void StopRoutines();
    template <class T> void StartTask(Task<T> task); // one that nobody awaits
    template <std::invocable F> void StartTask(F closure);

private:
    uint64_t _identity;
};

[[noreturn]] void ThrowGone(const char* type);

// Remembers an object, component or other owner, or an interface of one. Reads as none once the thing is gone.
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

    T* operator->() const { return &**this; } // gone: throws InvalidOperation

    T& operator*() const {
        T* found = Get();
        if (!found) ThrowGone(__PRETTY_FUNCTION__);
        return *found;
    }

    uint64_t Identity() const { return _identity; } // stays after death: what tables go by

    friend bool operator==(const Ref& a, const Ref& b) { return a.Get() == b.Get(); }

private:
    static uint64_t IdentityOf(T* thing) {
        if (!thing) return 0;
        if constexpr (std::derived_from<T, Owner>)
            return thing->Identity();
        else
            return dynamic_cast<const Owner&>(*thing).Identity(); // a bare interface: found through the whole object
    }

    T* _thing = nullptr;
    uint64_t _identity = 0;
};

template <class T> Ref(T&) -> Ref<T>;

// A Ref that is also none once a pool has the thing back.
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

// Gone at once, freed at the end of the frame: a handler may replace the very thing that is calling it.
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

template <class T> using Own = std::unique_ptr<T, EndLater>; // holds every owner that is no component; T may be an interface

template <class T, class... A> Own<T> Make(A&&... arguments) { return Own<T>(new T(std::forward<A>(arguments)...)); }

} // namespace Vantor::Platform
