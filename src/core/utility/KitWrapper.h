#pragma once

#include "platform/base/Log.h"

#include <string>
#include <string_view>
#include <vector>

namespace Vantor {

// The localization interface. The game has one language, so every lookup throws.
struct KitWrapper {
    static inline std::vector<std::string> LocalizeKeys;

    // Not used in this city.
    static bool HasLocalizedString(std::string_view) { throw Platform::InvalidOperation("The game is not localized"); }

    // Not used in this city.
    static std::string GetLocalizedString(std::string_view) { throw Platform::InvalidOperation("The game is not localized"); }
};

} // namespace Vantor
