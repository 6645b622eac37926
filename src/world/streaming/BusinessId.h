#pragma once

#include <compare>
#include <functional>
#include <string>

namespace Vantor {

// The id of a business in BusinessesConfig.
struct BusinessId {
    std::string Value;

    auto operator<=>(const BusinessId&) const = default;
};

} // namespace Vantor

template <> struct std::hash<Vantor::BusinessId> {
    size_t operator()(const Vantor::BusinessId& id) const { return std::hash<std::string>()(id.Value); }
};
