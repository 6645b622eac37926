#pragma once

#include "core/Core.h"
#include "platform/base/Log.h"
#include "platform/time/Routine.h"

#include <filesystem>
#include <functional>
#include <string>
#include <vector>

namespace Vantor {

// Plays the game from a text file, one command a line: "wait 2", "see player.health > 40". Each command runs to its end while the game goes
// on. The first failed check or unexpected error ends the run.
class ScriptRunner final : public Owner {
public:
    using Command = std::function<Routine(std::string rest)>;
    static void AddCommand(std::string name, Command command); // a word that takes time
    static void AddAction(std::string name, std::function<void(const std::string& rest)> act); // a word that is done at once
    using Preparation = std::function<void(const std::string& rest, bool isRestart)>;
    static void AddPreparation(std::string name, Preparation preparation); // a word that acts before the game starts, at every start
    static void AddCheck(std::function<void()> check); // called after every frame; it throws to fail the run

    // Thrown by a command: the program starts again, and plays the same line once more.
    struct Restart {
        bool IsKill = false; // the program ends without saving
    };

    ScriptRunner(std::filesystem::path file, int firstLine);

    void Prepare(); // the first lines, such as "save", "show" and "developer", before the game starts

    const std::string& Show() const { return _show; } // a show scene in place of the game; empty: the game

    void Play(); // starts the remaining lines as a routine, up to "quit", "kill" or the end

    bool IsPlaying() const { return _isPlaying && _failure.empty(); }

    bool KillsGame() const { return _killsGame; } // the script has stopped, and the game shall end without saving

    int NextLine() const { return static_cast<int>(_next); }

    bool StartsAgain(); // after "quit" or "kill": the next line starts a new game on the same saved files

    const std::string& Failure() const { return _failure; } // empty if the script has passed

private:
    size_t FindNewGame(size_t first);
    bool PrepareBy(std::string line, bool isRestart); // false if the line is no preparation
    void PrepareSave(std::string line, bool isRestart);
    Routine PlayLines();
    Routine CheckFrames();
    std::string TakeLine(); // skips comments and blank lines; empty at the end of the file
    void Fail(const std::string& why);
    void CheckLog(const LogLine& line);

    std::filesystem::path _file;
    std::vector<std::string> _lines;
    std::vector<std::string> _openingLines; // played before the file's lines
    size_t _next = 0;
    std::vector<std::string> _expected; // errors that contain one of these texts do not fail the run
    std::string _failure;
    std::string _show;
    bool _isPlaying = false, _repeatsLine = false, _killsGame = false;
};

} // namespace Vantor
