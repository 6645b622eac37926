#pragma once

#include "core/services/Services.h"

#include <functional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace Vantor {

// Collects the factories of a lifetime's services. Each folder adds its own without knowing the others; one list of names gives the order
// in which they are registered and receive their hooks.
class ServiceMakers {
public:
    // The service is registered under TKey: its own class or an interface.
    template <class TKey, class TService = TKey> void Add(std::type_identity_t<Function<Own<TService>()>> make) {
        _makers.push_back(
            {NameOf<TKey>(), [make = std::move(make)](const ServiceLifetime& lifetime) { Services::Register<TKey>(make(), lifetime); }});
    }

    // The same for a service whose constructor takes no arguments.
    template <class TKey, class TService = TKey> void Add() {
        Add<TKey, TService>([] { return Make<TService>(); });
    }

    // Registers a service that stands earlier in the list under one more key.
    template <class TKey, class TService> void AddAlso() {
        _makers.push_back({NameOf<TKey>(),
            [](const ServiceLifetime& lifetime) { Services::Register<TKey>(dynamic_cast<TKey&>(Services::Get<TService>()), lifetime); }});
    }

    // Registers a component that is placed in the level.
    template <class TKey> void Add(TKey& component) {
        _makers.push_back(
            {NameOf<TKey>(), [&component](const ServiceLifetime& lifetime) { Services::Register<TKey>(component, lifetime); }});
    }

    // Leaves the service out of this level on purpose.
    template <class TKey> void Omit() {
        _makers.push_back({NameOf<TKey>(), [](const ServiceLifetime&) {}});
    }

    // Throws if a factory has no place in the order, or a name in the order was neither added nor omitted.
    void Register(std::span<const std::string_view> order, const ServiceLifetime& lifetime) const;

private:
    struct Maker {
        std::string_view Name;
        Function<void(const ServiceLifetime&)> Register;
    };

    template <class T> static std::string_view NameOf() { // "... [T = Vantor::IClock]": "IClock"
        std::string_view name = __PRETTY_FUNCTION__;
        name = name.substr(name.rfind(':') + 1);
        return name.substr(0, name.size() - 1);
    }

    std::vector<Maker> _makers;
};

} // namespace Vantor
