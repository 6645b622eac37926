#pragma once

#include <cstdint>
#include <filesystem>
#include <string>
#include <string_view>

namespace Vantor::Platform {

// The files of the game. A save that goes wrong half-way, whatever the reason, costs nothing that was there before.
struct Files {
    static std::filesystem::path Persistent(); // what the game writes
    static std::filesystem::path Shipped(); // what came with it
    static std::filesystem::path Baked(); // what was made of it and can be made anew
    static void SetFolders(std::filesystem::path persistent, std::filesystem::path shipped);

    // Claims the persistent folder until the process ends, however it ends. False: another process has it.
    static bool LockPersistent();

    static std::string Read(const std::filesystem::path& file); // FileNotFound, or Error
    static uintmax_t Length(const std::filesystem::path& file); // missing: 0

    // At every moment the old or the new text stands there whole. An error reaches the caller, and the old text stays.
    static void Replace(const std::filesystem::path& file, std::string_view text);
    static void ReplaceSoon(const std::filesystem::path& file, std::string_view text); // beside the game; an error is only logged
    static void FinishReplacing(); // what was to come soon; Replace waits for it, too
    static std::filesystem::path LastGood(const std::filesystem::path& file); // what Replace kept

    // Keeps a broken file under another name; the last good one, where there is one, takes its place.
    static void SetAside(const std::filesystem::path& file);
};

} // namespace Vantor::Platform
