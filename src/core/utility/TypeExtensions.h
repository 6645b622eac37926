#pragma once

#include <string_view>

namespace Vantor {

// "Pool<Car>": "Pool"
// Not used in this city.
constexpr std::string_view GetNameWithoutGenericArity(std::string_view typeName) { return typeName.substr(0, typeName.find('<')); }

} // namespace Vantor
