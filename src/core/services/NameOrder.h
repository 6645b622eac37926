#pragma once

#include <optional>
#include <span>
#include <string_view>
#include <vector>

namespace Vantor {

// One name of an ordered list must stand before another one.
struct NamePair {
    std::string_view Earlier, Later;
};

// A list of names whose order matters, as far as the pairs say.
struct NameOrder {
    // For tests: a level's services and their hooks come in another order that they allow, so that a need which none declares is found.
    static inline std::optional<unsigned> ShuffleSeed;

    static void Check(
        std::span<const std::string_view> order, std::span<const NamePair> pairs, std::string_view list); // names a wrong pair

    // Another order that the pairs allow, for tests that no pair is missing.
    static std::vector<std::string_view> Shuffled(std::span<const std::string_view> order, std::span<const NamePair> pairs, unsigned seed);
};

} // namespace Vantor
