#pragma once

#include <array>
#include <string_view>

namespace Vantor {

// The switches that a build may be made with. Not used in this city.
struct PreprocessorDefineSymbols {
    static constexpr std::string_view DebugLogging = "DEBUG_LOGGING", DebugMenu = "DEBUG_MENU", DebugCloud = "DEBUG_CLOUD",
                                      DebugProfiling = "DEBUG_PROFILING";
    static constexpr std::array DevelopmentOnlySymbols{DebugLogging, DebugMenu, DebugCloud};
};

} // namespace Vantor
