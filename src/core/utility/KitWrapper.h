#pragma once

#include "platform/base/Log.h"

#include <string>
#include <string_view>
#include <vector>

namespace Vantor {

// The localization interface. The game has one language, so every lookup throws. Not used in this city.
struct KitWrapper {
    static inline std::vector<std::string> LocalizeKeys;

    static bool HasLocalizedString(std::string_view) { throw Platform::InvalidOperation("The game is not localized"); }

    static std::string GetLocalizedString(std::string_view) { throw Platform::InvalidOperation("The game is not localized"); }
};

} // namespace Vantor
