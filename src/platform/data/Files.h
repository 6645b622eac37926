#pragma once

#include <cstdint>
#include <filesystem>
#include <string>
#include <string_view>

namespace Vantor::Platform {

// The game's folders, and safe file writing: a write that fails half-way never damages the old file.
struct Files {
    static std::filesystem::path Persistent(); // the folder that the game writes to
    static std::filesystem::path Shipped(); // the folder of the files shipped with the game
    static void SetFolders(std::filesystem::path persistent, std::filesystem::path shipped);

    // Locks the persistent folder until the process ends, also by a crash. Returns false if another process holds the lock.
    static bool LockPersistent();

    static std::string Read(const std::filesystem::path& file); // throws FileNotFound or Error, also for a pipe or a device
    static uintmax_t Length(const std::filesystem::path& file); // 0 if the file is missing

    // Replaces a file atomically. On an error it throws, and the old text stays.
    static void Replace(const std::filesystem::path& file, std::string_view text);
    static void ReplaceSoon(const std::filesystem::path& file, std::string text); // in the background; an error is only logged
    static void FinishReplacing(); // waits for the background writes, as Replace does
    static bool HasFailed(const std::filesystem::path& file); // the last attempt to replace it
    static uint64_t Replacements(); // how many of both were asked for so far
    static std::filesystem::path LastGood(const std::filesystem::path& file); // the backup that Replace keeps

    static void KeepBroken(const std::filesystem::path& file); // gives it a second name, which no later write replaces

    // Keeps a broken file under another name; the last good one, where there is one, takes its place.
    static void SetAside(const std::filesystem::path& file);
};

} // namespace Vantor::Platform
