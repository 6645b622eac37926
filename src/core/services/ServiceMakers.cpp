#include "core/services/ServiceMakers.h"

#include "core/Core.h"
#include "platform/base/Log.h"

namespace Vantor {

void ServiceMakers::Register(std::span<const std::string_view> order, const ServiceLifetime& lifetime) const {
    for (const Maker& maker : _makers) {
        if (!Contains(order, maker.Name)) throw InvalidOperation(std::string(maker.Name) + " has no place in the order of services");
    }
    for (std::string_view name : order) {
        if (const Maker* maker = FindBy(_makers, name, &Maker::Name)) {
            maker->Register(lifetime);
            Unbuilt::NoteBuilt(name);
        } else {
            Unbuilt::Note(name);
        }
    }
}

} // namespace Vantor
