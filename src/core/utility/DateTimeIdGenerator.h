#pragma once

#include <string>

namespace Vantor {

// Generates unique ids from the clock for individual items, such as a weapon in the inventory.
struct DateTimeIdGenerator {
    static std::string Generate();
};

} // namespace Vantor
