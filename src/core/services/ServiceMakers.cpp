#include "core/services/ServiceMakers.h"

#include "core/Core.h"
#include "platform/base/Log.h"

namespace Vantor {

void ServiceMakers::Register(std::span<const std::string_view> order, const ServiceLifetime& lifetime) const {
    for (const Maker& maker : _makers) {
        if (!Contains(order, maker.Name)) throw InvalidOperation(std::string(maker.Name) + " has no place in the order of services");
    }
    for (std::string_view name : order) {
        const Maker* maker = FindBy(_makers, name, &Maker::Name);
        if (!maker) throw InvalidOperation(std::string(name) + " is in the order of services, but no Kinds.cpp adds or omits it");
        maker->Register(lifetime);
    }
}

} // namespace Vantor
