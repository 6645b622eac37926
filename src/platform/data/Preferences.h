#pragma once

#include <string>
#include <string_view>

namespace Vantor::Platform {

struct Preferences { // int, float, std::string
    template <class T> static T Get(std::string_view key, T fallback);
    template <class T> static void Set(std::string_view key, T value);
    static bool Has(std::string_view key);
    static void Delete(std::string_view key);
    static void UseMemory(); // empty, forgotten at the end: every test
};

} // namespace Vantor::Platform
