#pragma once

#include <string>
#include <string_view>

namespace Vantor::Platform {

// Small persistent settings, kept apart from the saves. T is int, float or std::string.
struct Preferences {
    template <class T> static T Get(std::string_view key, T fallback); // also falls back if the key holds another type
    template <class T> static void Set(std::string_view key, T value);
    static bool Has(std::string_view key);
    static void Delete(std::string_view key);
    static void UseMemory(); // for tests: starts empty and writes no file
};

} // namespace Vantor::Platform
