#pragma once

#include "core/Core.h"

namespace Vantor {

// Leads the player tap by tap from claiming a daily quest to buying a talent, then sets the talents' tutorial flag.
Routine RunTalentsTutorial();

} // namespace Vantor
