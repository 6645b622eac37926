#pragma once

#include "app/Program.h"
#include "playtest/runner/ScriptRunner.h"

#include <optional>

namespace Vantor {

// Drives the program by the script that the options name. Without a script it does nothing.
class ScriptedRun final : public IProgramDriver {
public:
    explicit ScriptedRun(char** arguments) : _arguments(arguments) {}

    void TakeOver(Options& options) override;
    void Prepare(Options& options) override;
    void Start() override;
    bool IsDone() override;
    bool Finish() override;

private:
    char** _arguments;
    std::optional<ScriptRunner> _script;
};

} // namespace Vantor
