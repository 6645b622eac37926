#pragma once

#include "core/services/Services.h"

#include <functional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace Vantor {

// What the services of a level depend on.
struct LevelSetup {
    bool IsDungeon = false;
    Object& PooledObjectsParent; // where pooled characters wait
};

// Collects the factories of a lifetime's services. Each folder adds its own without knowing the others; one list of names gives the order
// in which they are registered and receive their hooks.
class ServiceMakers {
public:
    // The service is registered under TKey: its own class or an interface.
    template <class TKey, class TService = TKey> void Add(std::type_identity_t<Function<Own<TService>()>> make) {
        AddMaker<TKey, TService>([make = std::move(make)](const ServiceLifetime& lifetime) { Services::Register<TKey>(make(), lifetime); });
    }

    // The same for a service whose constructor takes no arguments.
    template <class TKey, class TService = TKey> void Add() {
        Add<TKey, TService>([] { return Make<TService>(); });
    }

    // Registers a service that stands earlier in the list under one more key.
    template <class TKey, class TService> void AddAlso() {
        AddMaker<TKey, TService>(
            [](const ServiceLifetime& lifetime) { Services::Register<TKey>(dynamic_cast<TKey&>(Services::Get<TService>()), lifetime); });
    }

    // Registers a component that is placed in the level.
    template <class TKey> void Add(TKey& component) {
        AddMaker<TKey, TKey>([&component](const ServiceLifetime& lifetime) { Services::Register<TKey>(component, lifetime); });
    }

    // Leaves the service out of this level on purpose.
    template <class TKey> void Omit() {
        _makers.push_back({NameOf<TKey>(), {}, [](const ServiceLifetime&) {}});
    }

    // Throws if a factory has no place in the order, if a name in the order was neither added nor omitted, or if a service stands before
    // one that it must come after.
    void Register(std::span<const std::string_view> order, const ServiceLifetime& lifetime) const;

    // Another order that the services allow, for the test that they have declared all that they need.
    std::vector<std::string_view> Shuffled(std::span<const std::string_view> order, unsigned seed) const;

private:
    struct Maker {
        std::string_view Name;
        std::vector<std::string_view> ComesAfter;
        Function<void(const ServiceLifetime&)> Register;
    };

    template <class TKey, class TService> void AddMaker(Function<void(const ServiceLifetime&)> make) {
        std::vector<std::string_view> comesAfter;
        if constexpr (requires { typename TService::ComesAfter; }) comesAfter = NamesOf(typename TService::ComesAfter());
        _makers.push_back({NameOf<TKey>(), std::move(comesAfter), std::move(make)});
    }

    template <class... T> static std::vector<std::string_view> NamesOf(ServiceList<T...>) { return {NameOf<T>()...}; }

    template <class T> static std::string_view NameOf() { // "... [T = Vantor::IClock]": "IClock"
        std::string_view name = __PRETTY_FUNCTION__;
        name = name.substr(name.rfind(':') + 1);
        return name.substr(0, name.size() - 1);
    }

    std::vector<struct NamePair> Pairs() const;

    std::vector<Maker> _makers;
};

} // namespace Vantor
