#include "playtest/runner/ScriptedRun.h"

#include "core/utility/StringExt.h"
#include "platform/data/Files.h"
#include "platform/time/Clock.h"

#include <cstdio>
#include <cstdlib>
#include <unistd.h>

namespace Vantor {

constexpr const char* Tour = "tests/play/tour.txt"; // played when there is no display

constexpr const char* WallClockVariable = "VANTOR_SCRIPT_CLOCK"; // hands the run's wall clock on to the next process

// A new process on the same saved files, as when a person starts the game again.
static void StartAgain(char** arguments, int scriptLine) {
    std::string line = std::to_string(scriptLine), name = "--script-line";
    std::vector<char*> all;
    for (char** argument = arguments; *argument; ++argument) {
        if (name == *argument)
            ++argument; // from an earlier start
        else
            all.push_back(*argument);
    }
    all.insert(all.end(), {name.data(), line.data(), nullptr});
    setenv(WallClockVariable, std::to_string(Clock::DeviceUtc().time_since_epoch().count()).c_str(), true);
    std::fflush(nullptr);
    execv("/proc/self/exe", all.data());
    throw InvalidOperation("The game can't be started again");
}

// Without a display, the game plays a short tour by itself.
void ScriptedRun::TakeOver(Options& options) {
    if (!options.Script.empty() || options.Seconds > 0) return;
    if (options.Show.empty()) {
        options.Script = Tour;
        options.SaveFolder /= "tour"; // it begins new games
    } else {
        options.Seconds = 3;
        if (options.Picture.empty()) options.Picture = "build/pictures/" + options.Show + ".png";
    }
}

void ScriptedRun::Prepare(Options& options) {
    if (options.Script.empty()) return;
    std::setvbuf(stdout, nullptr, _IOLBF, 0); // the log of a long run can be followed, and is whole if the run is stopped
    if (const char* ticks = std::getenv(WallClockVariable)) {
        using WallClock = std::chrono::system_clock;
        if (auto count = TryConvert<WallClock::rep>(ticks)) Clock::SetDeviceUtc(WallClock::time_point(WallClock::duration(*count)));
    } else if (Clock::HasFixedDelta()) { // the same script and seed give the same game on any day
        using namespace std::chrono;
        Clock::SetDeviceUtc(sys_days(2030y / June / 1) + 12h);
    }
    _script.emplace(options.Script, options.ScriptLine);
    _script->Prepare();
    if (options.Show.empty()) options.Show = _script->Show();
}

void ScriptedRun::Start() {
    if (_script) _script->Play();
}

bool ScriptedRun::IsDone() {
    if (!_script || _script->IsPlaying()) return false;
    if (_script->KillsGame()) { // as when a phone ends an app: no hook runs, and nothing more is saved
        Files::FinishReplacing(); // without a window, a second of the game is too short for the disk
        bool hasPassed = Finish();
        std::fflush(nullptr);
        std::_Exit(hasPassed ? 0 : 1);
    }
    return true;
}

bool ScriptedRun::Finish() {
    if (!_script) return true;
    if (_script->StartsAgain()) StartAgain(_arguments, _script->NextLine());
    if (!_script->Failure().empty()) std::fprintf(stderr, "%s\n", _script->Failure().c_str());
    return _script->Failure().empty();
}

} // namespace Vantor
