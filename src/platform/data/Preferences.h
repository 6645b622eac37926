#pragma once

#include <string>
#include <string_view>

namespace Vantor::Platform {

// Small settings that outlast the run, apart from the saves. T: int, float or std::string.
struct Preferences {
    template <class T> static T Get(std::string_view key, T fallback); // also where another type is stored
    template <class T> static void Set(std::string_view key, T value);
    static bool Has(std::string_view key);
    static void Delete(std::string_view key);
    static void UseMemory(); // empty, forgotten at the end: every test
};

} // namespace Vantor::Platform
