/*
 * Parses the options, registers the kinds and runs the program with a scripted driver, whose
 * result becomes the exit code. Help ends with 0, wrong options with 2, and another standard
 * exception with 1, its message on stderr.
 */
#include "app/Program.h"
#include "checks/level/LevelRules.h"
#include "playtest/Kinds.h"
#include "playtest/runner/ScriptedRun.h"

#include <cstdio>

int main(int count, char** arguments) {
    using namespace Vantor;
    try {
        Options options = Options::Parse(count, arguments);
        if (options.WantsHelp) return std::printf("%s", Options::Help().c_str()), 0;
        AddAllKinds();
        ScriptedRun driver(arguments);
        return RunProgram(options, driver, CheckLevels);
    } catch (const WrongOptions& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 2;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "The game can't start: %s\n", error.what());
        return 1;
    }
}
