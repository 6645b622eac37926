/*
 * Keeps the registered services in the order in which they came and runs their hooks by lifetime.
 * Once Add has filled a key's slot, AddEntry records the service and offers it to every hook list,
 * which keeps it if it derives from that hook, so a pass need not search all services. Clear takes
 * this back for one lifetime: slots first, then hook lists, then the owned services. The registry
 * is shared without a lock, so calls must not overlap between threads.
 */
#include "core/services/Services.h"

#include "core/services/Hooks.h"
#include "platform/base/Log.h"
#include "platform/base/Reset.h"
#include "platform/base/Text.h"
#include "platform/time/TimeWork.h"

#include <algorithm>
#include <string>
#include <vector>

namespace Vantor {

namespace {

struct Entry {
    Owner* Service;
    const ServiceLifetime* Lifetime;
    Own<Owner> Owned; // null for a component, or a service that another entry owns
    // Empties the slot of the key that this entry was registered under. Only Add knows that type,
    // so it passes a lambda without captures as a plain function pointer.
    void (*EmptySlot)();
};

// The services that want one hook, both lifetimes in one list.
template <class THook> class HookList {
public:
    explicit HookList(std::string_view tag) : _tag(tag) {}

    void Add(Owner& service, const ServiceLifetime& lifetime) {
        auto* hook = dynamic_cast<THook*>(&service);
        // A service with two keys arrives here twice. Without this check its hook would run twice
        // in each pass of that lifetime.
        auto isSame = [&](const Listener& listener) { return listener.Service == &service && listener.Lifetime == &lifetime; };
        if (!hook || std::ranges::any_of(_listeners, isSame)) return;
        // Counted only when a listener is really added, so a service without this hook may be
        // registered during the pass.
        ++_changes;
        _listeners.push_back({hook, &service, &lifetime, "Services." + std::string(TypeOf(service).Name()) + "." + std::string(_tag)});
    }

    void Remove(const Owner& service) {
        if (std::erase_if(_listeners, [&](const Listener& listener) { return listener.Service == &service; })) ++_changes;
    }

    // Runs the hook on the listeners of one lifetime. The change count covers both lifetimes, so a
    // listener of the other one that comes or goes during the pass also ends it with an exception.
    // The check follows the hook, whose own work is done by then.
    template <class F> void Call(const ServiceLifetime& lifetime, F call) {
        int changes = _changes;
        for (size_t i = 0; i < _listeners.size(); ++i) {
            if (_listeners[i].Lifetime != &lifetime) continue;
            {
                Scope scope(_listeners[i].ScopeName);
                call(*_listeners[i].Hook);
            }
            if (changes != _changes) throw InvalidOperation("Services came or went during their own " + std::string(_tag) + " pass");
        }
    }

private:
    struct Listener {
        THook* Hook;
        Owner* Service;
        const ServiceLifetime* Lifetime;
        std::string ScopeName;
    };

    std::string_view _tag;
    std::vector<Listener> _listeners;
    int _changes = 0;
};

struct Registry {
    std::vector<Entry> Entries;
    HookList<IAwake> Awake{"Awake"};
    HookList<IStart> Start{"Start"};
    HookList<IUpdate> Update{"Update"};
    HookList<IFixedUpdate> FixedUpdate{"FixedUpdate"};
    HookList<ILateUpdate> LateUpdate{"LateUpdate"};
    HookList<IDestroy> Destroy{"Destroy"};
    HookList<IApplicationPause> Pause{"ApplicationPause"};
    HookList<IApplicationQuit> Quit{"ApplicationQuit"};

    void EachHookList(auto visit) {
        (visit(Awake), visit(Start), visit(Update), visit(FixedUpdate), visit(LateUpdate), visit(Destroy), visit(Pause), visit(Quit));
    }
};

Registry& All() {
    // Created at first use, which also registers the reset action once. The registry is never
    // deleted, so it can still be used while other static objects are destroyed at exit.
    static Registry& registry = [] -> Registry& {
        OnReset([] { // as when a level unloads: Undo actions must not run into the next test
            TimeWork::SetUnloading(true);
            Services::Clear();
            TimeWork::FreeStopped();
            Slots::FreeEnded();
            TimeWork::SetUnloading(false);
        });
        return *new Registry;
    }();
    return registry;
}

} // namespace

// The service's address stays the same when its ownership moves into the entry, so the hook lists
// can keep plain pointers to it.
void Services::AddEntry(Owner& service, const ServiceLifetime& lifetime, Own<Owner> owned, void (*emptySlot)()) {
    All().Entries.push_back({&service, &lifetime, std::move(owned), emptySlot});
    All().EachHookList([&](auto& list) { list.Add(service, lifetime); });
}

void Services::Awake(const ServiceLifetime& lifetime) {
    All().Awake.Call(lifetime, [](IAwake& service) { service.OnAwake(); });
}

void Services::Start(const ServiceLifetime& lifetime) {
    All().Start.Call(lifetime, [](IStart& service) { service.OnStart(); });
}

void Services::Update(const ServiceLifetime& lifetime) {
    All().Update.Call(lifetime, [](IUpdate& service) { service.OnUpdate(); });
}

void Services::FixedUpdate(const ServiceLifetime& lifetime) {
    All().FixedUpdate.Call(lifetime, [](IFixedUpdate& service) { service.OnFixedUpdate(); });
}

void Services::LateUpdate(const ServiceLifetime& lifetime) {
    All().LateUpdate.Call(lifetime, [](ILateUpdate& service) { service.OnLateUpdate(); });
}

void Services::Destroy(const ServiceLifetime& lifetime) {
    All().Destroy.Call(lifetime, [](IDestroy& service) { service.Destroy(); });
}

void Services::ApplicationQuit(const ServiceLifetime& lifetime) {
    All().Quit.Call(lifetime, [](IApplicationQuit& service) { service.OnApplicationQuit(); });
}

void Services::ApplicationPause(const ServiceLifetime& lifetime, bool isPaused) {
    All().Pause.Call(lifetime, [=](IApplicationPause& service) { service.OnApplicationPause(isPaused); });
}

bool Services::HasAny(const ServiceLifetime& lifetime) {
    return std::ranges::any_of(All().Entries, [&](const Entry& entry) { return entry.Lifetime == &lifetime; });
}

// Returns a copy, so Each can go on if a callback registers a service; that one is not visited
// until the next call.
std::vector<Owner*> Services::ListOf(const ServiceLifetime& lifetime) {
    std::vector<Owner*> services;
    for (const Entry& entry : All().Entries) {
        if (entry.Lifetime == &lifetime && !Contains(services, entry.Service)) services.push_back(entry.Service);
    }
    return services;
}

void Services::Clear(const ServiceLifetime& lifetime) {
    std::vector<Entry>& entries = All().Entries;
    // Stable, because the entries that stay must keep their registration order, which ListOf
    // passes on to Each.
    auto gone = std::ranges::stable_partition(entries, [&](const Entry& entry) { return entry.Lifetime != &lifetime; });
    for (Entry& entry : gone) {
        entry.EmptySlot();
        All().EachHookList([&](auto& list) { list.Remove(*entry.Service); });
    }
    // The entries are moved out before they are given up, so the registry no longer lists them if
    // the end of a service leads back into it.
    std::vector<Entry> ended(std::make_move_iterator(gone.begin()), std::make_move_iterator(gone.end()));
    entries.erase(gone.begin(), gone.end());
}

void Services::Clear() {
    // The level's services go first, while those of the app, which outlive a level, are still
    // registered.
    Clear(ServiceLifetime::Gameplay);
    Clear(ServiceLifetime::App);
}

// Compares the name of the service's class, not of its key: a service registered only under an
// interface is found by its own class name.
Owner* Services::FindByName(std::string_view className) {
    for (const Entry& entry : All().Entries) {
        if (TypeOf(*entry.Service).Name() == className) return entry.Service;
    }
    return nullptr;
}

// Get passes its own __PRETTY_FUNCTION__, from which the name of the wanted type is taken.
void Services::ThrowMissing(const char* function) { throw KeyNotFound("No service is registered as " + TypeNameIn(function)); }

} // namespace Vantor
