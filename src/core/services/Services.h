#pragma once

#include "core/Core.h"
#include "core/services/ServiceLifetime.h"
#include "platform/base/Log.h"
#include "platform/base/Ref.h"
#include "platform/data/Type.h"

#include <vector>

namespace Vantor {

// The base of every service. Interfaces that serve as keys derive from it too.
struct IService {
    virtual ~IService() = default;
};

// How a service says which others must stand before it in the order of services, and why:
//
//     using ComesAfter = ServiceList<QuestLineStateService>; // OnAwake asks it for the passed steps
//
// The names are the keys that the others are registered under; a forward declaration is enough.
template <class... T> struct ServiceList {};

// The registry through which services find each other: one service for each type. It also calls the hooks of each lifetime.
class Services {
public:
    // Registers a service under its own class or under an interface. If the key is taken, the first service keeps it.
    template <class TKey, class TService> static void Register(Own<TService> service, const ServiceLifetime& lifetime) {
        TService& registered = *service;
        Add<TKey>(registered, lifetime, Own<Owner>(service.release()));
    }

    // Registers a service that the registry does not own: a component, or a service that already has another key.
    template <class TKey, class TService> static void Register(TService& service, const ServiceLifetime& lifetime) {
        Add<TKey>(service, lifetime, nullptr);
    }

    // Returns the service registered under exactly this type, or throws KeyNotFound.
    template <class T> static T& Get() {
        if (!_slot<T>) ThrowMissing(__PRETTY_FUNCTION__);
        return *_slot<T>;
    }

    template <class T> static T* TryGet() { return _slot<T>; }

    // Each calls one hook on a lifetime's services, in registration order. An exception ends the pass and reaches the caller.
    static void Awake(const ServiceLifetime& lifetime);
    static void Start(const ServiceLifetime& lifetime);
    static void Update(const ServiceLifetime& lifetime);
    static void FixedUpdate(const ServiceLifetime& lifetime);
    static void LateUpdate(const ServiceLifetime& lifetime);
    static void Destroy(const ServiceLifetime& lifetime);
    static void ApplicationPause(const ServiceLifetime& lifetime, bool isPaused);
    static void ApplicationQuit(const ServiceLifetime& lifetime);

    // The same for a hook that another folder declares: calls back for each service that derives from THook.
    template <class THook, class F> static void Each(const ServiceLifetime& lifetime, F call) {
        for (Owner* service : ListOf(lifetime)) {
            auto* hook = dynamic_cast<THook*>(service);
            if (!hook) continue;
            Scope scope(TypeOf(*service).Name());
            call(*hook);
        }
    }

    static bool HasAny(const ServiceLifetime& lifetime);
    static void Clear(const ServiceLifetime& lifetime); // the services' memory is freed at the end of the frame
    static void Clear();

    // Finds a service by the name of its class, for scripted runs and developer panels. Null if there is none.
    static Owner* FindByName(std::string_view className);

private:
    template <class T> static inline T* _slot = nullptr;

    template <class TKey, class TService> static void Add(TService& service, const ServiceLifetime& lifetime, Own<Owner> owned) {
        if (_slot<TKey>) return;
        _slot<TKey> = &service;
        TypeOf<TService>(); // makes the class known to FindByName
        AddEntry(dynamic_cast<Owner&>(service), lifetime, std::move(owned), [] { _slot<TKey> = nullptr; });
    }

    static void AddEntry(Owner& service, const ServiceLifetime& lifetime, Own<Owner> owned, void (*emptySlot)());
    static std::vector<Owner*> ListOf(const ServiceLifetime& lifetime); // each service once, in registration order
    [[noreturn]] static void ThrowMissing(const char* function);
};

// A member that looks its service up at each use, so no hook has to fetch it.
template <class T> class Uses {
public:
    T* operator->() const { return &Services::Get<T>(); }

    T& operator*() const { return Services::Get<T>(); }
};

} // namespace Vantor
