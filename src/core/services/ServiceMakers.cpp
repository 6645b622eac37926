/*
 * Turns the collected factories into registered services, in the order of one list of names.
 * Places and pairs are checked before the first factory runs.
 */
#include "core/services/ServiceMakers.h"

#include "core/services/NameOrder.h"
#include "platform/base/Log.h"

namespace Vantor {

// If B declares that it comes after A, the pair is {A, B}.
std::vector<NamePair> ServiceMakers::Pairs() const {
    std::vector<NamePair> pairs;
    for (const Maker& maker : _makers)
        for (std::string_view earlier : maker.ComesAfter) pairs.push_back({earlier, maker.Name});
    return pairs;
}

void ServiceMakers::Register(std::span<const std::string_view> order, const ServiceLifetime& lifetime) const {
    for (const Maker& maker : _makers) {
        if (!Contains(order, maker.Name)) throw InvalidOperation(std::string(maker.Name) + " has no place in the order of services");
    }
    NameOrder::Check(order, Pairs(), "the order of services");
    for (std::string_view name : order) {
        const Maker* maker = FindBy(_makers, name, &Maker::Name);
        // Found only when the loop reaches the name, so the services before it are already
        // registered when this throws.
        if (!maker) throw InvalidOperation(std::string(name) + " is in the order of services, but no Kinds.cpp adds or omits it");
        maker->Register(lifetime);
    }
}

std::vector<std::string_view> ServiceMakers::Shuffled(std::span<const std::string_view> order, unsigned seed) const {
    return NameOrder::Shuffled(order, Pairs(), seed);
}

} // namespace Vantor
