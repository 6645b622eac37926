#include "core/services/ServiceMakers.h"

#include "core/Core.h"
#include "platform/base/Log.h"

#include <random>

namespace Vantor {

void ServiceMakers::Check(std::span<const std::string_view> order) const {
    for (const Maker& maker : _makers) {
        std::string name(maker.Name);
        auto place = std::ranges::find(order, maker.Name);
        if (place == order.end()) throw InvalidOperation(name + " has no place in the order of services");
        for (std::string_view earlier : maker.ComesAfter) {
            if (std::find(order.begin(), place, earlier) == place)
                throw InvalidOperation(name + " must come after " + std::string(earlier) + " in the order of services");
        }
    }
}

void ServiceMakers::Register(std::span<const std::string_view> order, const ServiceLifetime& lifetime) const {
    Check(order);
    for (std::string_view name : order) {
        const Maker* maker = FindBy(_makers, name, &Maker::Name);
        if (!maker) throw InvalidOperation(std::string(name) + " is in the order of services, but no Kinds.cpp adds or omits it");
        maker->Register(lifetime);
    }
}

std::vector<std::string_view> ServiceMakers::Shuffled(std::span<const std::string_view> order, unsigned seed) const {
    std::vector<std::string_view> left(order.begin(), order.end()), shuffled;
    std::ranges::shuffle(left, std::mt19937(seed));
    while (!left.empty()) {
        auto isNext = [&](std::string_view name) {
            const Maker* maker = FindBy(_makers, name, &Maker::Name);
            return !maker || std::ranges::none_of(maker->ComesAfter, [&](std::string_view earlier) { return Contains(left, earlier); });
        };
        auto next = std::ranges::find_if(left, isNext);
        if (next == left.end()) throw InvalidOperation(std::string(left.front()) + " and others wait for each other in the order of services");
        shuffled.push_back(*next);
        left.erase(next);
    }
    return shuffled;
}

} // namespace Vantor
