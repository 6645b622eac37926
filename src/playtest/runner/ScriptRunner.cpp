/*
 * Reads a script and plays it line by line against the running game. Prepare applies the leading
 * lines that set up the game and leaves _next at the first line to play; Play then starts one
 * routine for the lines and one for the checks at the end of every frame. Faults from lines,
 * checks and the log all end in Fail, which keeps the first. When a run ends by "quit", "kill" or
 * a Restart, StartsAgain reads on to tell whether the program should start once more, and a runner
 * made with that line number carries on.
 */
#include "playtest/runner/ScriptRunner.h"

#include "core/utility/DeveloperSwitch.h"
#include "core/utility/StringExt.h"
#include "platform/data/Files.h"
#include "platform/time/Clock.h"
#include "platform/view/Environment.h"
#include "playtest/runner/GameFacts.h"

#include <array>
#include <cstdio>
#include <fstream>
#include <map>

namespace Vantor {

namespace {

// A static within a function is built on its first call, so commands can be added before main.
// References into a map also stay valid when more are added, which PlayLines relies on while a
// command runs.
std::map<std::string, ScriptRunner::Command, std::less<>>& Commands() {
    static std::map<std::string, ScriptRunner::Command, std::less<>> commands;
    return commands;
}

std::map<std::string, ScriptRunner::Preparation>& Preparations() {
    static std::map<std::string, ScriptRunner::Preparation> preparations;
    return preparations;
}

std::vector<std::function<void()>>& Checks() {
    static std::vector<std::function<void()>> checks;
    return checks;
}

// Removes the first word from the line and returns it.
std::string TakeWord(std::string& line) {
    // "walker at 2.1" returns "walker" and leaves "at 2.1". Without a space the whole line is the
    // word and nothing is left.
    size_t end = line.find(' ');
    std::string word = line.substr(0, end);
    size_t next = end == line.npos ? end : line.find_first_not_of(' ', end);
    line = next == line.npos ? "" : line.substr(next);
    return word;
}

float ToSeconds(const std::string& text) {
    if (std::optional<float> seconds = TryConvert<float>(text)) return *seconds;
    throw InvalidData("\"" + text + "\" is no number of seconds");
}

// Removes only the saved files: the folder that was named may hold other things.
void RemoveSavedGame() {
    std::filesystem::create_directories(Files::Persistent());
    // Collected first and removed afterwards, since it is unspecified whether an iterator notices
    // changes to its folder.
    std::vector<std::filesystem::path> saved;
    for (const auto& file : std::filesystem::directory_iterator(Files::Persistent())) {
        std::string name = file.path().filename();
        if (name.contains("save.dat") || name.starts_with("preferences.txt")) saved.push_back(file);
    }
    for (const std::filesystem::path& file : saved) std::filesystem::remove_all(file);
}

// Waits for the end of the frame, because commands run in the middle of one.
Routine TakePicture(std::string file) {
    co_await EndOfFrame();
    Drawing::SaveScreenshot(file);
    std::printf("picture %s\n", file.c_str());
}

Fact GetFact(const std::string& name) {
    if (std::optional<Fact> fact = GameFacts::Find(name)) return *fact;
    throw InvalidData("nothing is known as " + name);
}

std::string FindMistake(std::string claim) { // empty if the claim holds
    // What is left after two words is the wanted value, so it may contain spaces.
    std::string name = TakeWord(claim), comparison = TakeWord(claim);
    Fact fact = GetFact(name);
    return IsMet(fact, comparison, claim) ? "" : name + " is " + TextOf(fact);
}

void See(const std::string& claim) {
    if (std::string mistake = FindMistake(claim); !mistake.empty()) throw InvalidData(mistake);
}

// "until bandits = 0", or with a limit of its own: "until bandits = 0 within 90".
Routine WaitUntil(std::string claim) {
    constexpr std::string_view within = " within ";
    double longest = 20; // seconds of the game, so a slow machine has more time
    if (size_t limit = claim.rfind(within); limit != claim.npos) {
        // "bandits = 0 within 90" gives a limit of 90 s and leaves "bandits = 0" as the claim.
        longest = ToSeconds(claim.substr(limit + within.size()));
        claim.resize(limit);
    }
    double end = Clock::UnscaledTime() + longest;
    while (!FindMistake(claim).empty() && Clock::UnscaledTime() < end) co_await NextFrame();
    // Asks once more, so that a claim that ran out of time fails with the value it has now.
    See(claim);
}

} // namespace

void ScriptRunner::AddCommand(std::string name, Command command) { Commands()[std::move(name)] = std::move(command); }

void ScriptRunner::AddAction(std::string name, std::function<void(const std::string& rest)> act) {
    // The coroutine reads act from the closure, which lives on in Commands(). The rest of the line
    // is taken by value, so it stays valid for the coroutine.
    AddCommand(std::move(name), [act = std::move(act)](std::string rest) -> Routine {
        act(rest);
        co_return;
    });
}

void ScriptRunner::AddPreparation(std::string name, Preparation preparation) { Preparations()[std::move(name)] = std::move(preparation); }

void ScriptRunner::AddCheck(std::function<void()> check) { Checks().push_back(std::move(check)); }

ScriptRunner::ScriptRunner(std::filesystem::path file, int firstLine) : _file(std::move(file)), _next(firstLine) {
    std::ifstream text(_file);
    for (std::string line; std::getline(text, line);) _lines.push_back(line);
    LogWritten().Subscribe(*this, &ScriptRunner::CheckLog);
}

// The line after the last "save new" among those played before and the preparations that follow, or 0.
size_t ScriptRunner::FindNewGame(size_t first) {
    size_t found = 0;
    _next = 0;
    for (std::string line = TakeLine(); !line.empty(); line = TakeLine()) {
        // TakeLine has already moved on, so _next is the number of this line, counted from 1.
        if (line == "save new") found = _next;
        std::string word = TakeWord(line);
        if (_next > first && word != "save" && word != "expect" && !Preparations().contains(word)) break;
    }
    return found;
}

// After a restart, the preparations of the lines already played are applied again, but the saved game is not rewritten. What they say of
// the story does not hold for a new game.
void ScriptRunner::Prepare() {
    constexpr std::array aboutStory{"save", "passed", "paused", "story"};
    size_t first = _next, newGame = FindNewGame(first);
    if (newGame > 0) PrepareBy("story", true);
    _next = 0;
    try {
        for (;;) {
            size_t unread = _next;
            std::string line = TakeLine();
            bool isRestart = _next <= first;
            if (_next < newGame && Contains(aboutStory, line.substr(0, line.find(' ')))) continue;
            // Lines already played that prepare nothing are passed over. The first new one of that
            // sort ends the preparations, and _next goes back so that PlayLines gets it.
            if (line.empty() || (!PrepareBy(line, isRestart) && !isRestart)) {
                _next = std::max(unread, first);
                return;
            }
        }
    } catch (const std::exception& error) {
        Fail(error.what());
    }
}

bool ScriptRunner::PrepareBy(std::string line, bool isRestart) {
    std::string word = TakeWord(line);
    if (word == "show") {
        _show = line;
    } else if (word == "developer") {
        // Not repeated after a restart, and neither is "expect" below.
        if (!isRestart) DeveloperSwitch::SetOn(true);
    } else if (word == "expect") {
        if (!isRestart) _expected.push_back(line);
    } else if (word == "save") {
        PrepareSave(line, isRestart);
    } else if (auto found = Preparations().find(word); found != Preparations().end()) {
        found->second(line, isRestart);
    } else {
        return false;
    }
    return true;
}

// "walker at 2.1". A saved game holds only what differs from a new one; NAME.script may hold more lines to prepare by.
void ScriptRunner::PrepareSave(std::string line, bool isRestart) {
    std::string name = TakeWord(line);
    std::filesystem::path saved = Files::Shipped() / "saves" / (name + ".json");
    if (!isRestart) {
        // This has to come before the copy: copy_file fails if save.dat is still there.
        RemoveSavedGame();
        if (name == "new") return;
        if (!std::filesystem::exists(saved)) throw InvalidData("there is no saved game " + saved.string());
        std::filesystem::copy_file(saved, Files::Persistent() / "save.dat");
    }
    if (name != "new") PrepareBy("paused", isRestart); // the story would disturb scripts about other things
    std::ifstream more(saved.replace_extension(".script"));
    for (std::string extra; std::getline(more, extra);) PrepareBy(extra, isRestart);
    if (line.empty()) return;
    if (TakeWord(line) != "at") throw InvalidData("only \"at QUEST\" may follow the name of a saved game");
    // "walker at 2.1" plays "skip 2.1" and "story" ahead of the script's own lines. After a
    // restart the skip is not repeated.
    if (isRestart)
        PrepareBy("story", true);
    else
        _openingLines = {"skip " + line, "story"};
}

void ScriptRunner::Play() {
    // A failed preparation leaves nothing to play, and neither routine is started.
    _isPlaying = _failure.empty();
    if (!_isPlaying) return;
    StartRoutine(PlayLines());
    StartRoutine(CheckFrames());
}

Routine ScriptRunner::CheckFrames() {
    for (;; co_await NextFrame()) {
        co_await EndOfFrame();
        try {
            for (const auto& check : Checks()) check();
        } catch (const std::exception& error) {
            Fail(error.what());
        }
    }
}

Routine ScriptRunner::PlayLines() {
    size_t opened = 0;
    // Opening lines come from memory and do not move _next. An empty line means the end of the
    // script, since TakeLine skips blank ones.
    auto nextLine = [&] { return opened < _openingLines.size() ? _openingLines[opened++] : TakeLine(); };
    for (std::string line = nextLine(); !line.empty(); line = nextLine()) {
        std::string command = TakeWord(line);
        // Set for each line, so it tells afterwards whether the run ended by "kill" or in another
        // way.
        _killsGame = command == "kill";
        if (command == "quit" || _killsGame) break;
        try {
            if (command == "wait")
                co_await Seconds(ToSeconds(line), TimeKind::Real);
            else if (command == "see")
                See(line);
            else if (command == "until")
                co_await WaitUntil(line);
            else if (command == "print")
                std::printf("%s = %s\n", line.c_str(), TextOf(GetFact(line)).c_str());
            else if (command == "say")
                std::printf("%s\n", line.c_str());
            else if (command == "picture")
                co_await TakePicture(line);
            else if (command == "expect")
                _expected.push_back(line);
            else if (auto found = Commands().find(command); found != Commands().end())
                co_await Routine([&act = found->second, line] { return act(line); }); // may be a closure
            else
                throw InvalidData("there is no command " + command);
        } catch (const Restart& restart) {
            _killsGame = restart.IsKill;
            _repeatsLine = true;
            // Steps back so that the line that asked for the restart is played again by the next
            // run.
            --_next;
            break;
        } catch (const std::exception& error) {
            Fail(error.what());
        }
        // Also stops for faults that CheckFrames or the log reported while the line was waiting.
        if (!_failure.empty()) break;
    }
    _isPlaying = false;
}

// "later MINUTES" before "start" moves the device's clock, also backwards.
bool ScriptRunner::StartsAgain() {
    while (_failure.empty()) {
        // A line that asked for the restart needs no "start" after it.
        if (_repeatsLine) return true;
        std::string line = TakeLine(), word = TakeWord(line);
        // The end of the script gives an empty word and so false; "start" gives true.
        if (word.empty() || word == "start") return !word.empty();
        if (word != "later") {
            Fail(word + " can't follow here: after \"quit\" or \"kill\" comes \"start\", or the end");
            // The failure just set ends the loop.
            continue;
        }
        if (std::optional<int> minutes = TryConvert<int>(line))
            Clock::SetDeviceUtc(Clock::DeviceUtc() + std::chrono::minutes(*minutes));
        else
            Fail("this takes a whole number of minutes");
    }
    return false;
}

std::string ScriptRunner::TakeLine() {
    while (_next < _lines.size()) {
        std::string line = _lines[_next++];
        // Without a comment find returns npos, and min keeps the whole line. The text "//" can
        // therefore not be part of a command.
        line.resize(std::min(line.find("//"), line.size()));
        // On a line of blanks nothing is found, and npos + 1 wraps to 0, which empties it.
        line.resize(line.find_last_not_of(" \t\r") + 1);
        if (!line.empty()) return line;
    }
    return {};
}

void ScriptRunner::Fail(const std::string& why) {
    // Later faults are often consequences, so the first one stays.
    if (!_failure.empty()) return;
    // _next counts the lines taken, so it is also the number of the current line, counted from 1.
    std::string line = _next > 0 && _next <= _lines.size() ? _lines[_next - 1] : "";
    _failure = _file.string() + ":" + std::to_string(_next) + ": " + line + ": " + why;
}

void ScriptRunner::CheckLog(const LogLine& line) {
    if (line.Kind != LogKind::Error) return;
    for (const std::string& part : _expected) {
        // Part of the text is enough, and an expected error may be logged any number of times.
        if (line.Text.contains(part)) return;
    }
    Fail("an error was logged: " + line.Text);
}

} // namespace Vantor
