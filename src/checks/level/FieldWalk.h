#pragma once

#include "core/Core.h"
#include "platform/data/Type.h"

#include <functional>
#include <string_view>

namespace Vantor {

// One value inside a record or component. The items of a list have the holder and key of the list.
struct WalkedField {
    const Type& Holder;
    std::string_view Key;
    const Type& Of;
    const void* Value;
};

// Visits every data member of a described value, and those of the records, lists and quest steps in it. References are not followed.
void WalkFields(const Type& type, const void* value, const Function<void(const WalkedField&)>& see);

} // namespace Vantor
