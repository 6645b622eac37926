#pragma once

#include "app/Options.h"

namespace Vantor {

// One run of the game from start to quit: by a person, by a script, or alone for some seconds. Returns the process's exit code.
int RunProgram(Options options, char** arguments);

void AddAllKinds(); // what the game's content files may name

} // namespace Vantor
