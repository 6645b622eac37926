#pragma once

#include "core/Core.h"
#include "platform/math/Math.h"

namespace Vantor {

class Player;

// What other script words need of the player.
Player& ThePlayer();
void PutPlayer(Vector2 place);
Routine GoTo(Vector2 place); // by the stick, round what stands in the way

} // namespace Vantor
