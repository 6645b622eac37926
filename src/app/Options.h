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

// The command line's options.
struct Options {
    bool IsHeadless = false;
    bool WantsHelp = false;
    bool IsDeveloper = false;
    bool OnlyChecks = false; // check the content and exit
    std::filesystem::path CallerFolder; // where ./play was called: the relative paths of the options behind it begin there
    std::filesystem::path Script; // empty: a person plays
    int ScriptLine = 0; // the line to resume at, passed to the new process when a script restarts the game
    std::filesystem::path SaveFolder;
    std::filesystem::path CloudFolder; // empty: signing in fails
    std::filesystem::path ContentFolder;
    std::optional<uint32_t> Seed;
    int FramesPerSecond = 60; // without a window; with one, frames last as long as they take
    double Seconds = 0; // of game time; 0: run until the window is closed
    std::optional<ScreenSize> Size;
    std::filesystem::path Picture; // the file that the last frame is written to
    std::string Level; // the level to start in, such as "City_90"; empty: that of the saved game
    std::string Show; // the name of a show scene in place of the game

    static Options Parse(int count, const char* const* arguments); // throws WrongOptions
    static std::string Help();
};

struct WrongOptions : std::runtime_error {
    using std::runtime_error::runtime_error;
};

} // namespace Vantor
