/*
 * Checks a list of names against pairs that must keep their order, and makes random orders that
 * respect such pairs.
 */
#include "core/services/NameOrder.h"

#include "core/Core.h"
#include "platform/base/Log.h"

#include <random>

namespace Vantor {

void NameOrder::Check(std::span<const std::string_view> order, std::span<const NamePair> pairs, std::string_view list) {
    for (const auto& [earlier, later] : pairs) {
        auto place = std::ranges::find(order, later);
        // If `later` is not listed, the search covers the whole list, and `earlier` must still be
        // in it.
        if (std::find(order.begin(), place, earlier) == place)
            throw InvalidOperation(std::string(later) + " must come after " + std::string(earlier) + " in " + std::string(list));
    }
}

std::vector<std::string_view> NameOrder::Shuffled(
    std::span<const std::string_view> order, std::span<const NamePair> pairs, unsigned seed) {
    std::vector<std::string_view> left(order.begin(), order.end()), shuffled;
    std::ranges::shuffle(left, std::mt19937(seed));
    auto mayCome = [&](std::string_view name) {
        return std::ranges::none_of(pairs, [&](const NamePair& pair) { return pair.Later == name && Contains(left, pair.Earlier); });
    };
    while (!left.empty()) {
        // The search restarts from the front each time: with A before C, the shuffle C, A, B gives
        // A, C, B.
        auto next = std::ranges::find_if(left, mayCome);
        if (next == left.end()) throw InvalidOperation(std::string(left.front()) + " and others wait for each other");
        shuffled.push_back(*next);
        left.erase(next);
    }
    return shuffled;
}

} // namespace Vantor
