#pragma once

#include "app/Options.h"
#include "core/Core.h"
#include "platform/content/Content.h"

namespace Vantor {

// Plays the game from outside, in place of a person. RunProgram calls these methods in the order of their declaration.
struct IProgramDriver {
    virtual ~IProgramDriver() = default;
    virtual void TakeOver(Options& options) = 0; // only when a window was wanted and there is no display
    virtual void Prepare(Options& options) = 0; // the content is read; no scene is open yet
    virtual void Start() = 0;
    virtual bool IsDone() = 0;
    virtual bool Finish() = 0; // after the game has quit; false if the run failed
};

// One run of the game from start to quit. Returns the process's exit code. The rules are for a run that only checks the content.
int RunProgram(Options options, IProgramDriver& driver, SceneRule levelRules = nullptr);

void AddGameKinds(); // registers the components and records that the game's content files may name

} // namespace Vantor
