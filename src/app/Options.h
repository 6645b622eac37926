#pragma once

#include <cstdint>
#include <filesystem>
#include <optional>
#include <stdexcept>
#include <string>

namespace Vantor {

struct ScreenSize {
    int Width = 0, Height = 0; // pixels
};

// How the program was called.
struct Options {
    bool IsHeadless = false;
    bool WantsHelp = false;
    bool IsDeveloper = false;
    bool OnlyChecks = false; // the content
    std::filesystem::path Script; // none: somebody plays
    int ScriptLine = 0; // where the run goes on: a script that starts the game again hands this to the new process
    std::filesystem::path SaveFolder;
    std::filesystem::path CloudFolder; // none: signing in fails
    std::filesystem::path ContentFolder;
    std::optional<uint32_t> Seed;
    double Seconds = 0; // of the game; 0: until it is closed
    std::optional<ScreenSize> Size;
    std::filesystem::path Picture; // where the last frame goes
    std::string Level; // "City_90": where the game begins; none: where the saved game says
    std::string Show; // the name of a show scene in place of the game

    static Options Parse(int count, const char* const* arguments); // throws WrongOptions
    static std::string Help();
};

struct WrongOptions : std::runtime_error {
    using std::runtime_error::runtime_error;
};

} // namespace Vantor
