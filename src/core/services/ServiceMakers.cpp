#include "core/services/ServiceMakers.h"

#include "core/Core.h"
#include "platform/base/Log.h"

namespace Vantor {

void ServiceMakers::Register(std::span<const std::string_view> order, const ServiceLifetime& lifetime) const {
    for (const Maker& maker : _makers) {
        if (!Contains(order, maker.Name)) throw InvalidOperation(std::string(maker.Name) + " has no place in the order of services");
    }
    for (std::string_view name : order) {
        if (const Maker* maker = FindBy(_makers, name, &Maker::Name))
            maker->Register(lifetime);
        else
            NotYet(name);
    }
}

static std::vector<std::string> namesOfNotYet;

void NotYet(std::string_view name) {
    if (!Contains(namesOfNotYet, name)) namesOfNotYet.emplace_back(name);
}

void ThrowNotBuilt(std::string_view name) { throw InvalidOperation(std::string(name) + " is not built yet"); }

std::span<const std::string> NamesOfNotYet() { return namesOfNotYet; }

} // namespace Vantor
