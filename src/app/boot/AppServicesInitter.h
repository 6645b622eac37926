#pragma once

#include "core/services/ServicesInitter.h"

namespace Vantor {

// Composes the services that live as long as the app, and hosts their routines: these survive every change of level.
class AppServicesInitter final : public ServicesInitter {
public:
    const ServiceLifetime& GetServiceLifetime() const override { return ServiceLifetime::App; }

    static void Describe(Describer<AppServicesInitter>& type) { type.Rank(0); }

protected:
    void OnAwake() override;
};

// Stands last in the boot scene and sets the app going, once: a second boot scene changes nothing.
class AppServicesRunner final : public Component {
public:
    void OnCreated() override;

    static void Describe(Describer<AppServicesRunner>&) {}
};

} // namespace Vantor
