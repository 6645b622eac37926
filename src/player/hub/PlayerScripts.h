#pragma once

#include "core/Core.h"
#include "platform/math/Math.h"

namespace Vantor {

// What a person does to get somewhere, for scripted runs.
void PutPlayer(Vector2 place);
Routine GoTo(Vector2 place); // by the stick, round what stands in the way

// For scripted runs: "put player 60 40", "go 60 -70", "stick 0 1 2.5", "hold wd", "hurt 20"; player.x, player.speed, player.state...
void AddPlayerScripts();

} // namespace Vantor
