#pragma once

#include "core/Core.h"
#include "core/services/ServiceLifetime.h"
#include "platform/base/Ref.h"
#include "platform/data/Type.h"

namespace Vantor {

// What everything registered here derives from; interfaces that serve as keys extend it.
struct IService {
    virtual ~IService() = default;
};

// The registry through which all of the game's logic finds each other: one service for each type, and the hooks of each lifetime.
class Services {
public:
    // Under its own class, or under an interface. A key that is taken stays with its first service.
    template <class TKey, class TService> static void Register(Own<TService> service, const ServiceLifetime& lifetime) {
        TService& registered = *service;
        Add<TKey>(registered, lifetime, Own<Owner>(service.release()));
    }

    // One that somebody else owns: a component, or a service that is also known under another key.
    template <class TKey, class TService> static void Register(TService& service, const ServiceLifetime& lifetime) {
        Add<TKey>(service, lifetime, nullptr);
    }

    // The service under exactly this type; none: KeyNotFound with its name.
    template <class T> static T& Get() {
        if (!_slot<T>) ThrowMissing(__PRETTY_FUNCTION__);
        return *_slot<T>;
    }

    template <class T> static T* TryGet() { return _slot<T>; }

    // One pass over a lifetime's services, in the order of their registration. An error ends it and reaches the caller.
    static void Awake(const ServiceLifetime& lifetime);
    static void Start(const ServiceLifetime& lifetime);
    static void Update(const ServiceLifetime& lifetime);
    static void FixedUpdate(const ServiceLifetime& lifetime);
    static void LateUpdate(const ServiceLifetime& lifetime);
    static void Destroy(const ServiceLifetime& lifetime);
    static void ApplicationPause(const ServiceLifetime& lifetime, bool isPaused);
    static void ApplicationQuit(const ServiceLifetime& lifetime);

    static bool HasAny(const ServiceLifetime& lifetime);
    static void Clear(const ServiceLifetime& lifetime); // what is still running in them is freed at the end of the frame
    static void Clear();

    // Every registered service by the name of its class: what scripted runs and the developer's panels look at.
    static Owner* FindByName(std::string_view className);

private:
    template <class T> static inline T* _slot = nullptr;

    template <class TKey, class TService> static void Add(TService& service, const ServiceLifetime& lifetime, Own<Owner> owned) {
        if (_slot<TKey>) return;
        _slot<TKey> = &service;
        TypeOf<TService>(); // from here on known by name
        AddEntry(dynamic_cast<Owner&>(service), lifetime, std::move(owned), [] { _slot<TKey> = nullptr; });
    }

    static void AddEntry(Owner& service, const ServiceLifetime& lifetime, Own<Owner> owned, void (*emptySlot)());
    [[noreturn]] static void ThrowMissing(const char* function);
};

// A service as a member: found anew at every use, so it needs no line in a hook.
template <class T> class Uses {
public:
    T* operator->() const { return &Services::Get<T>(); }

    T& operator*() const { return Services::Get<T>(); }
};

} // namespace Vantor
