#pragma once

#include <string>

namespace Vantor {

// Ids for things that are owned one by one, such as a weapon in the inventory: by the clock, and never twice.
struct DateTimeIdGenerator {
    static std::string Generate();
};

} // namespace Vantor
