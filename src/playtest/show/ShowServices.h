#pragma once

#include "core/services/ServicesInitter.h"

namespace Vantor {

// Registers the services that characters need, in show scenes that have no level.
class ShowServices final : public ServicesInitter {
public:
    const ServiceLifetime& GetServiceLifetime() const override { return ServiceLifetime::Gameplay; }

    void OnCreated() override { Run(); }

    static void Describe(Describer<ShowServices>& type) { type.Rank(1).Fields<&ShowServices::_pack>(); }

protected:
    void OnAwake() override;

private:
    const ServicesPack* _pack = nullptr;
};

} // namespace Vantor
